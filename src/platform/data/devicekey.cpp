/*
 * Finds the device's key, or makes one, and keeps it in memory. The key file is tried first, then
 * the secret service if a marker says that the key is there; only when neither yields a key is a
 * random one made and stored.
 */
#include "platform/data/devicekey.h"
#include <sodium.h>
#include <filesystem>
#include "platform/base/log.h"
#include "platform/data/file.h"
#include "platform/data/secretservice.h"
#include "platform/data/store.h"
#include "platform/data/storelock.h"

namespace platform {
namespace {

constexpr size_t length = crypto_secretbox_KEYBYTES;

std::string toHex(const std::string& key) {
    // The extra place is for the null that sodium_bin2hex() writes at the end.
    std::string hex(key.size() * 2 + 1, '\0');
    sodium_bin2hex(hex.data(), hex.size(), reinterpret_cast<const unsigned char*>(key.data()), key.size());
    hex.pop_back();
    return hex;
}
std::string fromHex(const std::string& hex) {
    std::string key(length, '\0');
    size_t size = 0;
    sodium_hex2bin(reinterpret_cast<unsigned char*>(key.data()), length, hex.data(), hex.size(), nullptr,
                   &size, nullptr);
    // Text that is cut off or not hexadecimal decodes to fewer bytes and gives an empty key.
    return size == length ? key : std::string();
}

// Gives the key, and makes one the first time. Empty: it cannot be had now, or not be stored.
std::string find() {
    if (sodium_init() < 0) return {};
    const StoreLock lock;  // else two games that start for the first time would each make a key
    const std::string place = storeFolder(), file = place + "/device.key",
                      marker = place + "/device.key-is-in-the-secret-service";
    std::error_code error;
    std::string key;
    if (std::filesystem::exists(file, error)) {
        if (!readFile(file, key)) {
            logLine("The device's key cannot be read");
            // No new key here, nor when the service does not answer: it would replace one that may
            // still exist, and what was locked with that could not be opened.
            return {};
        }
        if (key.size() == length) return key;
        logLine("The device's key is broken; a new one is made");
        std::filesystem::rename(file, file + ".broken", error);
    } else if (std::filesystem::exists(marker, error)) {
        const auto secret = readSecret(place);
        if (!secret) {
            logLine("The secret service does not give the device's key");
            return {};
        }
        key = fromHex(*secret);
        if (!key.empty()) return key;
        logLine("The secret service has lost the device's key; a new one is made");
    }
    key.resize(length);
    randombytes_buf(key.data(), length);
    // If the marker cannot be written, the key goes to the file as well, since without a marker
    // the service would not be asked next time.
    if (storeSecret(place, toHex(key)) && writeFile(marker, "")) return key;
    if (writeFile(file, key)) return key;
    logLine("The device's key cannot be stored");
    return {};
}

std::string known;

}  // namespace

const std::string& deviceKey() {
    // A failure is not remembered: `known` stays empty and the next call tries again.
    if (known.empty()) known = find();
    return known;
}
void forgetDeviceKey() { known.clear(); }

}  // namespace platform
