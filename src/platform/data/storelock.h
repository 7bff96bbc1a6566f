// Of all games that run on this device only one at a time changes what is in the store folder.
#pragma once

namespace platform {

class StoreLock {
public:
    StoreLock();  // waits for the others, but not for ever; makes the folder
    ~StoreLock();
    StoreLock(const StoreLock&) = delete;
    StoreLock& operator=(const StoreLock&) = delete;
    bool held() const;
};

}  // namespace platform
