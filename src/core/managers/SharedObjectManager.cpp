/*
 * Reads and writes named settings in one store, saving at once and only when a value really
 * changes.
 */
#include "core/managers/SharedObjectManager.h"

namespace core {

SharedObjectManager& SharedObjectManager::getInstance() {
    static SharedObjectManager one;
    return one;
}
Value SharedObjectManager::getSetting(std::string_view name, const Value& defaultValue) {
    // A null default isn't stored, as saveSetting() ignores it, and the caller then gets null.
    if (sharedObject_.get(name).isNull()) saveSetting(name, defaultValue);
    return sharedObject_.get(name);
}
void SharedObjectManager::saveSetting(std::string_view name, const Value& value) {
    if (value.isNull() || value == sharedObject_.get(name)) return;
    sharedObject_.set(name, value);
    sharedObject_.save();
}

}  // namespace core
