// Sends every line back, to test the line channel itself.
#include "sandbox/lines.h"

namespace sandbox {

struct Echo final : LineGuest {
    using LineGuest::LineGuest;
    void told(const Value& command) override { tell(command["command"].toText(), command.members()); }
};
static const LineServer echoServer("echo", [](int fd) -> Ref<Guest> { return make<Echo>("echo", fd); });

}  // namespace sandbox
