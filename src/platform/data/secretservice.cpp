/*
 * Looks up and stores one secret per folder through libsecret, which is opened at run time.
 * Lookups and stores run on detached threads, and the caller waits at most two seconds on a
 * future, so a prompt the user ignores cannot hold up the program. A lookup that is late stays in
 * a map by folder, where a later call picks up its answer.
 */
#include "platform/data/secretservice.h"
#include <dlfcn.h>
#include <chrono>
#include <cstdlib>
#include <future>
#include <map>
#include <thread>

namespace platform {
namespace {

// Its library is only there on some systems, so it is opened by hand.
struct Schema {
    // The library reads this through a plain pointer, so order, types and array size must match
    // its own SecretSchema. The attributes end at the first null name.
    const char* name;
    int flags;
    struct {
        const char* name;
        int type;
    } attributes[32];
    int reserved;
    void* more[7];
};
constexpr Schema schema{"tamlings.device-key", 0, {{"folder", 0}, {nullptr, 0}}, 0, {}};

struct Service {
    char* (*lookup)(const Schema*, void*, void** error, ...);
    void (*release)(char* secret);  // wipes it
    int (*store)(const Schema*, const char* collection, const char* label, const char* secret, void*,
                 void** error, ...);
    void* (*connect)(int flags, void*, void** error);
    void* (*collection)(void* service, const char* alias, int flags, void*, void** error);
    int (*locked)(void* collection);
    bool there = false;

    Service() {
        void* library = std::getenv("DBUS_SESSION_BUS_ADDRESS")
                            ? dlopen("libsecret-1.so.0", RTLD_NOW | RTLD_LOCAL)
                            : nullptr;
        if (!library) return;
        const auto find = [&](auto& f, const char* name) {
            f = reinterpret_cast<std::remove_reference_t<decltype(f)>>(dlsym(library, name));
            return f != nullptr;
        };
        // The chain stops at the first missing function and leaves the rest unset, so nothing may
        // be called through these pointers unless there is true.
        there = find(lookup, "secret_password_lookup_sync") && find(release, "secret_password_free") &&
                find(store, "secret_password_store_sync") && find(connect, "secret_service_get_sync") &&
                find(collection, "secret_collection_for_alias_sync") &&
                find(locked, "secret_collection_get_locked");
    }
    // These calls wait for the service, so both callers run it inside ask().
    bool open() const {  // can be written to without a question to the user
        void* service = connect(0, nullptr, nullptr);
        void* main = service ? collection(service, "default", 0, nullptr, nullptr) : nullptr;
        return main && !locked(main);
    }
};
const Service& service() {
    static const Service one;
    return one;
}

using Answer = std::optional<std::string>;
template <class F>
std::future<Answer> ask(F question) {
    // The future of a packaged_task does not wait when it is destroyed, unlike the one from
    // std::async. That is what lets a caller give up.
    std::packaged_task<Answer()> task(std::move(question));
    auto answer = task.get_future();
    std::thread(std::move(task)).detach();
    return answer;
}
Answer within(double seconds, std::future<Answer>& answer) {
    const bool ready = answer.wait_for(std::chrono::duration<double>(seconds)) == std::future_status::ready;
    // get() uses the future up, so valid() is false afterwards and the next readSecret() asks
    // anew. A late one stays valid and can be tried again.
    return ready ? answer.get() : std::nullopt;
}

}  // namespace

Answer readSecret(const std::string& folder) {
    if (!service().there) return {};
    static std::map<std::string, std::future<Answer>> asked;
    auto& answer = asked[folder];
    const bool first = !answer.valid();
    if (first)
        answer = ask([folder]() -> Answer {
            void* error = nullptr;
            char* const secret =
                service().lookup(&schema, nullptr, &error, "folder", folder.c_str(), nullptr);
            // No secret and no error can still mean a locked collection. Only an open one proves
            // that nothing is stored, which gives "" instead of nothing.
            if (!secret) return !error && service().open() ? Answer("") : std::nullopt;
            const std::string copy = secret;
            service().release(secret);
            return copy;
        });
    return within(first ? 2 : 0, answer);
}
bool storeSecret(const std::string& folder, const std::string& secret) {
    if (!service().there) return false;
    // Both strings are copied in, because the thread may outlive this call. After a timeout it
    // still runs on, so false does not prove that nothing was stored.
    auto done = ask([folder, secret]() -> Answer {
        if (!service().open()) return {};
        const char* label = "Key of the stored Tamlings accounts";
        const bool stored = service().store(&schema, nullptr, label, secret.c_str(), nullptr, nullptr,
                                            "folder", folder.c_str(), nullptr);
        return stored ? Answer("") : std::nullopt;
    });
    return within(2, done).has_value();
}

}  // namespace platform
