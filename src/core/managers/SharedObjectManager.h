// Small things to remember on this device, by name:
// SharedObjectManager::getInstance().getSetting("evolvePromo", 0)
#pragma once
#include "core/core.h"
#include "platform/data/store.h"

namespace core {

class SharedObjectManager {
public:
    static SharedObjectManager& getInstance();
    SharedObjectManager() : sharedObject_("data") {}

    // A name without a value gets the default one, for good.
    Value getSetting(std::string_view name, const Value& defaultValue = {});
    void saveSetting(std::string_view name, const Value& value);  // null changes nothing

private:
    Store sharedObject_;
};

}  // namespace core
