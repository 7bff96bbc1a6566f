#include "platform/data/store.h"
#include <sodium.h>
#include <cstdlib>
#include <filesystem>
#include "platform/base/log.h"
#include "platform/data/amf3.h"
#include "platform/data/devicekey.h"
#include "platform/data/file.h"

namespace platform {

static std::string folder;

void setStoreFolder(std::string f) {
    folder = std::move(f);
    forgetDeviceKey();
}
const std::string& storeFolder() {
    if (folder.empty()) {
        const char *data = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
        folder =
            (data && *data == '/' ? std::string(data) : std::string(home ? home : ".") + "/.local/share") +
            "/tamlings";
    }
    return folder;
}

static std::string lock(std::string_view data) {
    const std::string& key = deviceKey();
    if (key.empty()) return {};
    std::string out(crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES + data.size(), '\0');
    auto* o = reinterpret_cast<unsigned char*>(out.data());
    randombytes_buf(o, crypto_secretbox_NONCEBYTES);
    crypto_secretbox_easy(o + crypto_secretbox_NONCEBYTES,
                          reinterpret_cast<const unsigned char*>(data.data()), data.size(), o,
                          reinterpret_cast<const unsigned char*>(key.data()));
    return out;
}
static bool unlock(std::string_view data, std::string& to) {
    const std::string& key = deviceKey();
    constexpr size_t head = crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES;
    if (key.empty() || data.size() < head) return false;
    to.resize(data.size() - head);
    const auto* d = reinterpret_cast<const unsigned char*>(data.data());
    return crypto_secretbox_open_easy(reinterpret_cast<unsigned char*>(to.data()),
                                      d + crypto_secretbox_NONCEBYTES,
                                      data.size() - crypto_secretbox_NONCEBYTES, d,
                                      reinterpret_cast<const unsigned char*>(key.data())) == 0;
}

Store::Store(std::string name, Kind kind) : name_(std::move(name)), kind_(kind) {
    std::string data, open;
    std::error_code e;
    if (!std::filesystem::exists(path(), e)) return;
    locked_ = kind == Secret && deviceKey().empty();
    if (locked_) {
        logLine("The stored " + name_ + " cannot be read without the device's key");
        return;
    }
    Parsed p{{}, "cannot be read"};
    if (readFile(path(), data)) {
        if (kind == Plain) p = parseJson(data);
        if (kind == Secret && unlock(data, open)) p = parseAmf3(open);
    }
    damaged_ = !p || !p.value.isObject();
    if (damaged_)
        logLine("The stored " + name_ + " cannot be read; it will be kept as it is");
    else
        values_ = std::move(p.value);
}
std::string Store::path() const {
    return storeFolder() + "/" + name_ + (kind_ == Plain ? ".json" : ".secret");
}

bool Store::save() {
    std::error_code e;
    std::filesystem::create_directories(storeFolder(), e);
    const auto lost = [this] {
        logLine("The " + name_ + " cannot be saved; what was saved before is still there");
        return false;
    };
    if (locked_) return lost();  // the file is whole, also when the key has come since
    const std::string data = kind_ == Plain ? toJson(values_, true) : lock(toAmf3(values_));
    if (data.empty()) return lost();
    if (std::filesystem::exists(path(), e) && damaged_) {
        std::string kept = path() + ".unreadable";
        for (int i = 2; std::filesystem::exists(kept, e); ++i)
            kept = path() + ".unreadable" + std::to_string(i);
        std::filesystem::rename(path(), kept, e);
        if (e) return logLine("The unreadable " + name_ + " cannot be put aside, so nothing is saved"), false;
        damaged_ = false;
    }
    return writeFile(path(), data) || lost();
}

}  // namespace platform
