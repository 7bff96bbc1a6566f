/*
 * Registers one listener for each message type and program, and passes on the data of successful
 * messages.
 */
#include "tamlings/managers/notices.h"
#include <map>
#include "core/remote/WebCommandManager.h"

namespace tamlings {

bool collectNotices(const std::string& type, Fn<void(const Value&)> take) {
    static std::map<std::string, Weak<App>> collected;
    Weak<App>& program = collected[type];
    // A new program differs from the remembered one, so its listeners are registered afresh.
    if (program.get() == &app()) return false;
    program = &app();
    core::WebCommandManager::listen(type, &app(), [take](const core::WebCommandEvent& e) {
        if (e.success) take(e.data);
    });
    return true;
}

}  // namespace tamlings
