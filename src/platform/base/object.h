// Reference-counted objects, weak handles, small functions, signals. None of them is thread-safe: what a
// background job makes belongs to that job until the main thread gets it.
#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace platform {

class Bound;
class Object;
struct WeakCell {
    Object* object;
    uint32_t refs;
    Bound* bound = nullptr;  // what ends with the object
    void endBound();
};

// Base of everything that is shared or listens. Create with make<T>(...), hold with Ref<T>.
class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    void retain() const noexcept { ++refs_; }
    void release() const noexcept {
        if (--refs_ == 0) destroy();
    }
    WeakCell* weakCell() const;     // shared cell, cleared when the object goes
    std::string className() const;  // "Picture", without its namespace

    static int alive() noexcept;  // for leak tests
    static std::string census();  // how many of each class are alive: "12 Picture\n3 Label\n"
protected:
    Object();
    virtual ~Object();

private:
    void destroy() const noexcept;
    mutable uint32_t refs_ = 1;
    uint32_t place_;  // in the list of the living
    mutable WeakCell* weak_ = nullptr;
};

template <class T>
class Ref {
public:
    Ref() noexcept = default;
    Ref(std::nullptr_t) noexcept {}
    Ref(T* p) noexcept : p_(p) {
        if (p_) p_->retain();
    }
    Ref(const Ref& o) noexcept : Ref(o.p_) {}
    Ref(Ref&& o) noexcept : p_(o.p_) { o.p_ = nullptr; }
    template <class U>
    requires(std::is_convertible_v<U*, T*>) Ref(const Ref<U>& o)
    noexcept : Ref(o.get()) {}
    template <class U>
    requires(std::is_convertible_v<U*, T*>) Ref(Ref<U>&& o)
    noexcept : p_(o.detach()) {}
    ~Ref() {
        if (p_) p_->release();
    }
    Ref& operator=(Ref o) noexcept {
        std::swap(p_, o.p_);
        return *this;
    }
    T* get() const noexcept { return p_; }
    T* operator->() const noexcept { return p_; }
    T& operator*() const noexcept { return *p_; }
    explicit operator bool() const noexcept { return p_; }
    T* detach() noexcept { return std::exchange(p_, nullptr); }
    static Ref adopt(T* p) noexcept {
        Ref r;
        r.p_ = p;
        return r;
    }
    friend bool operator==(const Ref& a, const Ref& b) noexcept { return a.p_ == b.p_; }
    friend bool operator==(const Ref& a, const T* b) noexcept { return a.p_ == b; }

private:
    T* p_ = nullptr;
};

template <class T, class... A>
Ref<T> make(A&&... a) {
    return Ref<T>::adopt(new T(std::forward<A>(a)...));
}

// Does not keep its object alive; lock() gives a Ref, empty once the object has gone.
template <class T>
class Weak {
public:
    Weak() noexcept = default;
    Weak(T* p) : cell_(p ? p->weakCell() : nullptr) {
        if (cell_) ++cell_->refs;
    }
    Weak(const Ref<T>& r) : Weak(r.get()) {}
    Weak(const Weak& o) noexcept : cell_(o.cell_) {
        if (cell_) ++cell_->refs;
    }
    Weak(Weak&& o) noexcept : cell_(std::exchange(o.cell_, nullptr)) {}
    ~Weak() {
        if (cell_ && --cell_->refs == 0) delete cell_;
    }
    Weak& operator=(Weak o) noexcept {
        std::swap(cell_, o.cell_);
        return *this;
    }
    T* get() const noexcept { return cell_ ? static_cast<T*>(cell_->object) : nullptr; }
    Ref<T> lock() const noexcept { return get(); }
    explicit operator bool() const noexcept { return get(); }

private:
    WeakCell* cell_ = nullptr;
};

// A callable on the heap: one pointer, cheap to copy, safe to replace while it runs. A lambda may
// leave out the arguments it has no use for.
template <class S>
class Fn;
template <class R, class... A>
class Fn<R(A...)> {
    struct Base {
        uint32_t refs = 1;
        virtual R call(A... a) = 0;
        virtual ~Base() = default;
    };
    template <class F>
    struct Impl final : Base {
        F f;
        explicit Impl(F&& g) : f(std::move(g)) {}
        R call(A... a) override {
            if constexpr (std::is_invocable_v<F&, A...>)
                return f(std::forward<A>(a)...);
            else
                return f();
        }
    };

public:
    Fn() noexcept = default;
    Fn(std::nullptr_t) noexcept {}
    template <class F>
    requires(!std::is_same_v<std::decay_t<F>, Fn> &&
             (std::is_invocable_v<F&, A...> || std::is_invocable_v<F&>)) Fn(F f)
        : p_(new Impl<F>(std::move(f))) {}
    Fn(const Fn& o) noexcept : p_(o.p_) {
        if (p_) ++p_->refs;
    }
    Fn(Fn&& o) noexcept : p_(std::exchange(o.p_, nullptr)) {}
    ~Fn() {
        if (p_ && --p_->refs == 0) delete p_;
    }
    Fn& operator=(Fn o) noexcept {
        std::swap(p_, o.p_);
        return *this;
    }
    R operator()(A... a) const {
        const Fn running(*this);
        return running.p_->call(std::forward<A>(a)...);
    }
    explicit operator bool() const noexcept { return p_; }

private:
    Base* p_ = nullptr;
};

// Listeners in the order of their registration. They may remove others, add others or destroy the sender
// while they are called: a dispatch reaches all that were there when it began, also those removed meanwhile,
// but none whose owner has gone.
template <class... A>
class Listeners {
public:
    Listeners() noexcept = default;
    Listeners(const Listeners&) = delete;
    Listeners& operator=(const Listeners&) = delete;
    ~Listeners() { drop(list_); }
    void add(const void* kind, Object* owner, Fn<void(A...)> listener, bool once = false) {
        if (!list_) list_ = new List;
        // Here too, or dead listeners would pile up where something is seldom sent.
        if (list_->items.size() == list_->items.capacity()) tidy(list_);
        list_->items.push_back({kind, owner, std::move(listener), once});
    }
    template <class If>
    void remove(If which) {
        if (!list_) return;
        for (Item& item : list_->items)
            if (!item.goneAt && which(item.kind, item.owner.get())) item.goneAt = ++list_->now;
        tidy(list_);
    }
    void emit(const void* kind, A... a) {
        if (!list_) return;
        List* list = list_;
        ++list->refs;
        ++list->depth;
        const uint64_t start = list->now;
        for (size_t i = 0, count = list->items.size(); i < count; ++i) {
            Item& item = list->items[i];
            if (item.kind != kind || item.spent || (item.goneAt && item.goneAt <= start)) continue;
            Ref<Object> keep = item.owner.lock();
            if (!keep) continue;
            if (item.once) item.spent = true;
            item.listener(a...);
        }
        --list->depth;
        tidy(list);
        drop(list);
    }
    bool empty() const {  // without counting listeners whose owner has gone
        for (size_t i = 0; list_ && i < list_->items.size(); ++i) {
            const Item& item = list_->items[i];
            if (item.owner && !item.spent && !item.goneAt) return false;
        }
        return true;
    }

private:
    struct Item {
        const void* kind;
        Weak<Object> owner;
        Fn<void(A...)> listener;
        bool once, spent = false;
        uint64_t goneAt = 0;
    };
    struct List {
        uint32_t refs = 1;
        int depth = 0;
        uint64_t now = 0;
        std::vector<Item> items;
    };
    static void tidy(List* list) {
        if (list->depth) return;
        // Destroying listeners may end objects whose destructors use this list: first it must be whole again.
        std::vector<Item> gone;
        auto to = list->items.begin();
        for (Item& item : list->items)
            if (item.spent || item.goneAt || !item.owner) {
                gone.push_back(std::move(item));
            } else {
                if (&*to != &item) *to = std::move(item);
                ++to;
            }
        list->items.erase(to, list->items.end());
    }
    static void drop(List* list) {
        if (list && --list->refs == 0) delete list;
    }
    List* list_ = nullptr;
};

// For objects that are not on the stage: model.changed.add(this, [this] { ... }); it ends with its owner.
template <class... A>
class Signal {
public:
    void add(Object* owner, Fn<void(A...)> f) { list_.add(nullptr, owner, std::move(f)); }
    void once(Object* owner, Fn<void(A...)> f) { list_.add(nullptr, owner, std::move(f), true); }
    void remove(const Object* owner) {
        list_.remove([owner](const void*, const Object* o) { return o == owner; });
    }
    void removeAll() {
        list_.remove([](const void*, const Object*) { return true; });
    }
    void emit(A... a) { list_.emit(nullptr, a...); }
    bool empty() const { return list_.empty(); }

private:
    Listeners<A...> list_;
};

}  // namespace platform
