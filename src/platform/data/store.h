// Named values kept on disk between two runs. Several games may run at once: each saves only what it has
// changed.
#pragma once
#include <string>
#include <vector>
#include "platform/base/object.h"
#include "platform/data/value.h"

namespace platform {

// Where all stores lie; by default the user's own data folder.
void setStoreFolder(std::string folder);
const std::string& storeFolder();

class Store {
public:
    // A secret store can only be read on this device, by this user. A plain one is JSON, which has no bytes.
    enum Kind { Plain, Secret };
    explicit Store(std::string name, Kind kind = Plain);

    const Value& get(std::string_view name) const { return values_.at(name); }
    const Value& all() const { return values_; }
    void set(std::string_view name, Value value);
    void remove(std::string_view name);
    void clear();
    // All or nothing: a failure is logged, and leaves the old file as it was. Also reads what other games
    // have saved meanwhile.
    bool save();
    // For changes that build on what is stored, such as adding to a list: change() sees the newest values,
    // and no other game saves in between.
    bool save(const Fn<void()>& change);
    // There was a file that could not be read. It is kept beside the new one under another name.
    bool damaged() const { return damaged_; }
    // There is a file, but the system did not give the key to it. It is neither read nor changed.
    bool locked() const { return locked_; }

private:
    enum State { Missing, Good, Locked, Damaged };  // Locked: no key to it, or other games have the folder
    State read(Value& to) const;
    bool putAside();
    bool write();
    std::string path() const;
    std::string name_;
    Kind kind_;
    Value values_ = Value::object();
    std::vector<std::string> changed_;  // since the last save
    bool cleared_ = false, damaged_ = false, locked_ = false;
};

}  // namespace platform
