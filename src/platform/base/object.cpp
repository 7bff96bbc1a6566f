#include "platform/base/object.h"
#include <cxxabi.h>
#include <cstdlib>
#include <map>
#include <mutex>
#include <typeinfo>

namespace platform {

// Everybody alive, for finding leaks. Pictures are also made and dropped by other threads.
namespace {
struct Living {
    std::mutex m;
    std::vector<Object*> all;
};
Living& living() {
    static auto* l = new Living;  // outlives every static object
    return *l;
}
}  // namespace

Object::Object() {
    Living& l = living();
    std::lock_guard lock(l.m);
    place_ = uint32_t(l.all.size());
    l.all.push_back(this);
}
Object::~Object() {
    if (weak_) {
        weak_->object = nullptr;
        weak_->endBound();  // what its own destructors began
        if (--weak_->refs == 0) delete weak_;
    }
    Living& l = living();
    std::lock_guard lock(l.m);
    l.all.back()->place_ = place_;
    l.all[place_] = l.all.back();
    l.all.pop_back();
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
    const size_t arguments = name.find('<'), space = name.rfind("::", arguments);
    return space == name.npos ? name : name.substr(space + 2);
}
int Object::alive() noexcept {
    std::lock_guard lock(living().m);
    return int(living().all.size());
}
std::string Object::census() {
    std::map<std::string, int> count;
    {
        std::lock_guard lock(living().m);
        for (const Object* o : living().all) ++count[o->className()];
    }
    std::string text;
    for (auto& [name, n] : count) text += std::to_string(n) + ' ' + name + '\n';
    return text;
}

}  // namespace platform
