#include "tamlings/data/TamlingsNPC.h"

namespace tamlings {

TamlingsNPC::TamlingsNPC(const Value& data) {
    data.read("id", id);
    data.read("name", name);
    data.read("description", description);
    data.readFilled("head_path", headPath);
}

}  // namespace tamlings
