// What all records have in common: update() takes an object of the server and changes only what that names;
// the record stays the same object, so screens can keep it; a signal follows each change.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

template <class T, class Base, class Id>
Ref<T> findRecord(const std::vector<Ref<T>>& list, Id Base::*field, const std::type_identity_t<Id>& id) {
    for (const Ref<T>& record : list)
        if (record.get()->*field == id) return record;
    return nullptr;
}

// Updates the record whose `field` is `id`, or makes it and puts it at the end of the list.
template <class T, class Base, class Id>
Ref<T> updateOrAdd(std::vector<Ref<T>>& list, Id Base::*field, const std::type_identity_t<Id>& id,
                   const Value& data) {
    if (const Ref<T> known = findRecord(list, field, id)) {
        known->update(data);
        return known;
    }
    return list.emplace_back(make<T>(data));
}

// The path of a part of the player's figure. "/" means none, and so does whatever is no path.
inline void readFigure(const Value& data, const Value::Key& key, std::string& path) {
    if (!data[key].toBool()) return;
    path = data[key].toText();
    if (path.empty() || path[0] != '/') path = "/";
}

}  // namespace tamlings
