#include "platform/data/devicekey.h"
#include <dlfcn.h>
#include <sodium.h>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <future>
#include <memory>
#include <thread>
#include "platform/base/log.h"
#include "platform/data/store.h"

namespace platform {
namespace {

// The secret service's library is only there on some systems, so it is opened by hand.
struct Schema {
    const char* name;
    int flags;
    struct {
        const char* name;
        int type;
    } attributes[32];
    int reserved;
    void* more[7];
};
const Schema schema{"tamlings.device-key", 0, {{"folder", 0}, {nullptr, 0}}, 0, {}};

struct Service {
    char* (*lookup)(const Schema*, void*, void**, ...) = nullptr;
    int (*store)(const Schema*, const char*, const char*, const char*, void*, void**, ...) = nullptr;
    Service() {
        if (!std::getenv("DBUS_SESSION_BUS_ADDRESS")) return;
        void* l = dlopen("libsecret-1.so.0", RTLD_NOW | RTLD_LOCAL);
        if (!l) return;
        lookup = reinterpret_cast<decltype(lookup)>(dlsym(l, "secret_password_lookup_sync"));
        store = reinterpret_cast<decltype(store)>(dlsym(l, "secret_password_store_sync"));
    }
    explicit operator bool() const { return lookup && store; }
};

// The service may ask the user something first; the game does not wait for that longer than a moment.
template <class F>
std::string within(double seconds, F work) {
    auto result = std::make_shared<std::promise<std::string>>();
    auto answer = result->get_future();
    std::thread([result, work] { result->set_value(work()); }).detach();
    return answer.wait_for(std::chrono::duration<double>(seconds)) == std::future_status::ready
               ? answer.get()
               : std::string();
}

std::string toHex(const std::string& key) {
    std::string hex(key.size() * 2 + 1, '\0');
    sodium_bin2hex(hex.data(), hex.size(), reinterpret_cast<const unsigned char*>(key.data()), key.size());
    hex.pop_back();
    return hex;
}
std::string fromHex(const std::string& hex) {
    std::string key(crypto_secretbox_KEYBYTES, '\0');
    size_t n = 0;
    const int bad = sodium_hex2bin(reinterpret_cast<unsigned char*>(key.data()), key.size(), hex.data(),
                                   hex.size(), nullptr, &n, nullptr);
    return bad || n != key.size() ? std::string() : key;
}

std::string find() {
    if (sodium_init() < 0) return {};
    const std::string place = storeFolder(), file = place + "/device.key",
                      held = place + "/device.key-is-in-the-secret-service";
    std::error_code e;
    std::string key;
    if (std::filesystem::exists(file, e)) {
        if (!readFile(file, key)) return logLine("The device's key cannot be read"), std::string();
        if (key.size() == crypto_secretbox_KEYBYTES) return key;
        logLine("The device's key is broken; a new one is made");
        std::filesystem::rename(file, file + ".broken", e);
    }
    static const Service service;
    if (std::filesystem::exists(held, e)) {
        if (service)
            key = within(5, [place] {
                char* s = service.lookup(&schema, nullptr, nullptr, "folder", place.c_str(), nullptr);
                return s ? fromHex(s) : std::string();
            });
        if (key.empty()) logLine("The secret service does not give the device's key");
        return key;
    }
    key.resize(crypto_secretbox_KEYBYTES);
    randombytes_buf(key.data(), key.size());
    std::filesystem::create_directories(place, e);
    if (service &&
        !within(1,
                [place, key] {
                    const std::string hex = toHex(key);
                    return service.store(&schema, nullptr, "Key of the stored Tamlings accounts", hex.c_str(),
                                         nullptr, nullptr, "folder", place.c_str(), nullptr)
                               ? hex
                               : std::string();
                })
             .empty() &&
        writeFile(held, ""))
        return key;
    if (writeFile(file, key)) return key;
    logLine("The device's key cannot be stored");
    return {};
}

std::string known;

}  // namespace

const std::string& deviceKey() {
    if (known.empty()) known = find();
    return known;
}
void forgetDeviceKey() { known.clear(); }

}  // namespace platform
