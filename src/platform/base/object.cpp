#include "platform/base/object.h"
#include <cxxabi.h>
#include <cstdlib>
#include <map>
#include <mutex>
#include <typeinfo>

namespace platform {

// All objects alive, for finding leaks. Locked, since background jobs make and drop pictures.
namespace {
struct Living {
    std::mutex mutex;
    std::vector<Object*> all;
};
Living& living() {
    static auto* list = new Living;  // never destroyed: static objects use it to the end
    return *list;
}
}  // namespace

Object::Object() {
    Living& list = living();
    std::lock_guard lock(list.mutex);
    place_ = uint32_t(list.all.size());
    list.all.push_back(this);
}
Object::~Object() {
    if (weak_) {
        weak_->object = nullptr;
        weak_->endBound();  // timers, tweens and scripts that its own destructors began
        if (--weak_->refs == 0) delete weak_;
    }
    Living& list = living();
    std::lock_guard lock(list.mutex);
    list.all.back()->place_ = place_;
    list.all[place_] = list.all.back();
    list.all.pop_back();
}
void Object::destroy() const noexcept {
    refs_ = 1u << 30;  // a Ref taken while it is torn down cannot free it twice
    if (weak_) {
        weak_->object = nullptr;  // weak handles are empty before any destructor runs
        weak_->endBound();
    }
    delete this;
}
WeakCell* Object::weakCell() const {
    if (!weak_) weak_ = new WeakCell{const_cast<Object*>(this), 1};
    return weak_;
}

std::string Object::className() const {
    char* full = abi::__cxa_demangle(typeid(*this).name(), nullptr, nullptr, nullptr);
    std::string name = full ? full : typeid(*this).name();
    std::free(full);
    const size_t arguments = name.find('<'), colons = name.rfind("::", arguments);
    return colons == name.npos ? name : name.substr(colons + 2);
}
int Object::alive() noexcept {
    std::lock_guard lock(living().mutex);
    return int(living().all.size());
}
std::string Object::census() {
    std::map<std::string, int> count;
    {
        std::lock_guard lock(living().mutex);
        for (const Object* o : living().all) ++count[o->className()];
    }
    std::string text;
    for (auto& [name, n] : count) text += std::to_string(n) + ' ' + name + '\n';
    return text;
}

}  // namespace platform
