// Named values kept on disk between two runs.
#pragma once
#include <string>
#include "platform/data/value.h"

namespace platform {

// Where all stores lie; by default the user's own data folder.
void setStoreFolder(std::string folder);
const std::string& storeFolder();

class Store {
public:
    // A secret one can only be read on this device, by this user. Bytes belong there, too: a plain one is
    // JSON text.
    enum Kind { Plain, Secret };
    explicit Store(std::string name, Kind kind = Plain);

    const Value& get(std::string_view name) const { return values_.at(name); }
    const Value& all() const { return values_; }
    void set(std::string_view name, Value v) { values_.set(name, std::move(v)); }
    void remove(std::string_view name) { values_.remove(name); }
    void clear() { values_ = Value::object(); }
    // Whole or not at all: when it fails, the log says so, and what was saved before is still there.
    bool save();
    // There was a file that could not be read. It is kept beside the new one under another name.
    bool damaged() const { return damaged_; }

private:
    std::string path() const;
    std::string name_;
    Kind kind_;
    Value values_ = Value::object();
    bool damaged_ = false, locked_ = false;
};

}  // namespace platform
