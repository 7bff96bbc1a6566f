/*
 * Keeps named values in memory and merges them with the file when saving. The constructor reads
 * the file once; set(), remove() and clear() change only the copy in memory and note what was
 * changed. save() then takes the folder's lock, reads the file again, replays the noted changes on
 * it and writes the whole. Plain stores are written as JSON, secret ones as AMF 3 encrypted with
 * the device's key.
 */
#include "platform/data/store.h"
#include <sodium.h>
#include <cstdlib>
#include <filesystem>
#include "platform/base/log.h"
#include "platform/data/amf3.h"
#include "platform/data/devicekey.h"
#include "platform/data/file.h"
#include "platform/data/storelock.h"

namespace platform {

static std::string folder;

void setStoreFolder(std::string f) {
    folder = std::move(f);
    forgetDeviceKey();
}
const std::string& storeFolder() {
    if (folder.empty()) {
        const char *data = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
        // A relative XDG_DATA_HOME is ignored, as it would depend on where the program was
        // started.
        if (data && *data == '/')
            folder = std::string(data) + "/tamlings";
        else
            folder = std::string(home ? home : ".") + "/.local/share/tamlings";
    }
    return folder;
}

// The result is nonce, authentication code and encrypted data in one string: 24 + 16 bytes more
// than the input, so 100 bytes become 140. Even empty data gives 40 bytes, so an empty result can
// only mean that there is no key.
static std::string encrypt(std::string_view data) {
    const std::string& key = deviceKey();
    if (key.empty()) return {};
    std::string out(crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES + data.size(), '\0');
    auto* nonce = reinterpret_cast<unsigned char*>(out.data());
    // The key stays the same from save to save, so each needs a fresh nonce; using one twice would
    // give away the contents.
    randombytes_buf(nonce, crypto_secretbox_NONCEBYTES);
    crypto_secretbox_easy(nonce + crypto_secretbox_NONCEBYTES,
                          reinterpret_cast<const unsigned char*>(data.data()), data.size(), nonce,
                          reinterpret_cast<const unsigned char*>(key.data()));
    return out;
}
static bool decrypt(std::string_view data, std::string& to) {
    const std::string& key = deviceKey();
    constexpr size_t head = crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES;
    // Without the size check the subtraction below would wrap round to a huge length.
    if (key.empty() || data.size() < head) return false;
    to.resize(data.size() - head);
    const auto* nonce = reinterpret_cast<const unsigned char*>(data.data());
    return crypto_secretbox_open_easy(reinterpret_cast<unsigned char*>(to.data()),
                                      nonce + crypto_secretbox_NONCEBYTES,
                                      data.size() - crypto_secretbox_NONCEBYTES, nonce,
                                      reinterpret_cast<const unsigned char*>(key.data())) == 0;
}

// ---- reading -----------------------------------------------------------------------------------

Store::Store(std::string name, Kind kind) : name_(std::move(name)), kind_(kind) {
    const State state = read(values_);
    locked_ = state == Locked;
    damaged_ = state == Damaged;
    if (locked_) logLine("The stored " + name_ + " cannot be read without the device's key");
    if (damaged_) logLine("The stored " + name_ + " cannot be read; it will be kept as it is");
}
std::string Store::path() const {
    return storeFolder() + "/" + name_ + (kind_ == Plain ? ".json" : ".secret");
}
// Changes its target only when the result is Good. A missing file is Missing even when there is no
// key, so a new secret store does not count as locked.
Store::State Store::read(Value& to) const {
    std::string data, plain;
    std::error_code error;
    if (!std::filesystem::exists(path(), error)) return Missing;
    // Must come before decrypting: without a key a good file would look damaged, and save() would
    // move it aside.
    if (kind_ == Secret && deviceKey().empty()) return Locked;
    // Starts out as an error, so a failed readFile() or decrypt() ends as Damaged.
    Parsed parsed{{}, "cannot be read"};
    if (readFile(path(), data)) {
        if (kind_ == Plain) parsed = parseJson(data);
        if (kind_ == Secret && decrypt(data, plain)) parsed = parseAmf3(plain);
    }
    if (!parsed || !parsed.value.isObject()) return Damaged;
    to = std::move(parsed.value);
    return Good;
}

// ---- changing ----------------------------------------------------------------------------------

void Store::set(std::string_view name, Value value) {
    values_.set(name, std::move(value));
    // A name may be noted twice; save() looks only at the value it has in the end.
    changed_.emplace_back(name);
}
void Store::remove(std::string_view name) {
    values_.remove(name);
    changed_.emplace_back(name);
}
void Store::clear() {
    values_ = Value::object();
    changed_.clear();
    // Makes save() skip the merge, so that members still in the file do not come back.
    cleared_ = true;
}

// ---- saving ------------------------------------------------------------------------------------

bool Store::save() { return save(nullptr); }
bool Store::save(const Fn<void()>& change) {
    const StoreLock lock;
    Value newest;
    // A store that was locked when it was opened stays so for this object's life, and each save()
    // fails.
    const State state = lock.held() && !locked_ ? read(newest) : Locked;
    // If the file holds a=1, b=2, this store set a=5 and another game saved b=3, the result is
    // a=5, b=3.
    if (state == Good && !cleared_) {
        for (const std::string& name : changed_)
            if (const Value* mine = values_.find(Value::Key(name)))
                newest.set(name, *mine);
            else
                newest.remove(name);
        values_ = std::move(newest);
    }
    // Runs after the merge, still under the lock, and even when saving is impossible. What it
    // changes then stays noted for the next save().
    if (change) change();
    if (state != Locked && (state != Damaged || putAside()) && write()) {
        changed_.clear();
        cleared_ = false;
        return true;
    }
    logLine("The " + name_ + " cannot be saved; what was saved before is still there");
    return false;
}
// Takes the first free name: ".unreadable", then ".unreadable2" and so on, so an older one is not
// overwritten. If the renaming fails, save() stops before it writes.
bool Store::putAside() {
    std::error_code error;
    std::string kept = path() + ".unreadable";
    for (int i = 2; std::filesystem::exists(kept, error); ++i)
        kept = path() + ".unreadable" + std::to_string(i);
    std::filesystem::rename(path(), kept, error);
    damaged_ = bool(error);
    return !damaged_;
}
bool Store::write() {
    const std::string data = kind_ == Plain ? toJson(values_, true) : encrypt(toAmf3(values_));
    return !data.empty() && writeFile(path(), data);
}

}  // namespace platform
