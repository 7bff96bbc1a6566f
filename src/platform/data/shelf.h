// Keeps files on the disk instead of in memory until the program ends. Any thread may use it.
#pragma once
#include <sys/types.h>
#include <mutex>
#include <string>
#include <string_view>
#include <unordered_map>

namespace platform {

class Shelf {
public:
    void put(const std::string& name, std::string_view data);  // is not kept if there is no room for it
    bool holds(const std::string& name) const;                 // never waits for the disk
    bool get(const std::string& name, std::string& to) const;
    void remove(const std::string& name);

private:
    struct Place {
        off_t start = 0;
        size_t size = 0;
    };
    Place reserve(size_t size);
    mutable std::mutex mutex_;  // never held while the disk works
    std::unordered_map<std::string, Place> places_;
    int file_ = -1;  // holds them all, one after the other; it has no name, so that nothing of it can remain
    off_t end_ = 0;
};

}  // namespace platform
