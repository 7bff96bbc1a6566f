/*
 * Appends all data to one unlinked temporary file and remembers by name where each piece lies.
 * Space is never handed out twice, so replaced or removed data still counts towards the limit.
 */
#include "platform/data/shelf.h"
#include <fcntl.h>
#include <unistd.h>
#include <cstdlib>

namespace platform {

static constexpr off_t most = 256 << 20;  // bytes

// Not in /tmp, which may lie in memory.
static int openNameless() {
    // An array, as mkostemp() writes the final name into it.
    char path[] = "/var/tmp/tamlings-XXXXXX";
    const int file = ::mkostemp(path, O_CLOEXEC);
    if (file >= 0) ::unlink(path);
    return file;
}

// An empty place: there is no room.
Shelf::Place Shelf::reserve(size_t size) {
    const std::lock_guard lock(mutex_);
    if (file_ < 0) file_ = openNameless();
    // With 200 MiB used, 60 MiB are refused, since only 56 are left.
    if (file_ < 0 || off_t(size) > most - end_) return {};
    const Place place{end_, size};
    end_ += off_t(size);
    return place;
}
void Shelf::put(const std::string& name, std::string_view data) {
    const Place place = reserve(data.size());
    // The name is entered only after the write is complete, so get() cannot find half-written
    // data. Empty data is not kept.
    if (!place.size || ::pwrite(file_, data.data(), data.size(), place.start) != ssize_t(data.size())) return;
    const std::lock_guard lock(mutex_);
    places_[name] = place;
}
bool Shelf::holds(const std::string& name) const {
    const std::lock_guard lock(mutex_);
    return places_.count(name);
}
bool Shelf::get(const std::string& name, std::string& to) const {
    Place place;
    {
        const std::lock_guard lock(mutex_);
        const auto found = places_.find(name);
        if (found == places_.end()) return false;
        // The copy stays good without the lock, because later writes go elsewhere.
        place = found->second;
    }
    to.resize(place.size);
    return ::pread(file_, to.data(), to.size(), place.start) == ssize_t(to.size());
}
void Shelf::remove(const std::string& name) {
    const std::lock_guard lock(mutex_);
    places_.erase(name);
}

}  // namespace platform
