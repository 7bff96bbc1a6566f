/*
 * Downloads one package's files and hands out their bitmaps, whole or cut into sheets. A file that
 * is had, refused or badly named ends in arrived(), which frees its place and starts the next.
 * Small files become bitmaps at once; large ones wait as bytes in packed_, and their bitmaps come
 * and go with unpack() and pack(). Finished bitmaps lie in all, from which getAsset() and of()
 * read.
 */
#include "tamlings/battle/effects/EffectPictures.h"
#include <algorithm>
#include <cctype>
#include "platform/text/letters.h"

namespace tamlings::battle {

static constexpr int together = 3;  // downloads at a time

bool isPlainName(std::string_view name) {
    return !name.empty() && name[0] != '.' && std::all_of(name.begin(), name.end(), [](char c) {
        return std::isalnum(uint8_t(c)) || c == '_' || c == '-' || c == '.';
    });
}

void EffectPictures::load(const std::string& folder, const std::string& revision, const Value& files) {
    folder_ = folder;
    revision_ = revision;
    for (const Value& file : files.items()) waiting_.push_back(file.toText());
    // Reversed because loadNext() takes from the back: so the files are still fetched in the order
    // given.
    std::reverse(waiting_.begin(), waiting_.end());
    for (int i = 0; i < together; ++i) loadNext();
}
void EffectPictures::loadNext() {
    if (waiting_.empty()) return;
    const std::string file = waiting_.back();
    waiting_.pop_back();
    ++coming_;
    if (isPlainName(file)) return fetch(file);
    keep(file, nullptr);
    arrived();
}
std::string EffectPictures::addressOf(const std::string& file) const {
    return folder_ + file + "?rev=" + encodeSegment(revision_);
}
void EffectPictures::fetch(const std::string& file) {
    http(this, {.url = addressOf(file), .keep = true}, [this, file](HttpReply& r) {
        if (r.ok()) return take(file, std::move(r.body));
        // A failure that is no refusal is tried again without arrived(), so the file keeps its
        // place among the three and loading() stays true. The count of failures is shared by the
        // whole package.
        if (!r.refused())
            return void(after(this, pauseBeforeNextTry(++failures_, false), [this, file] { fetch(file); }));
        keep(file, nullptr);
        arrived();
    });
}
void EffectPictures::take(const std::string& file, std::string bytes) {
    constexpr size_t small = 16384;
    // A file of exactly this size is still unpacked at once, and counts as coming until that is
    // done. A larger one has arrived with its bytes.
    if (bytes.size() > small) {
        packed_[file] = std::move(bytes);
        if (unpacked_) decode(file);
        return arrived();
    }
    decodePicture(this, std::move(bytes), file, [this, file](Ref<Bitmap> b) {
        keep(file, b);
        arrived();
    });
}
void EffectPictures::arrived() {
    --coming_;
    // Before the check, so that loaded waits for the file that takes the free place.
    loadNext();
    if (!loading()) loaded.emit();
}

static std::string nameOf(std::string file) {
    for (const std::string ending : {".png", ".jpg", ".jpeg"})
        if (const size_t at = file.find(ending); at != file.npos) return file.erase(at, ending.size());
    return file;
}
void EffectPictures::keep(const std::string& file, Ref<const Bitmap> b) {
    if (!b) {
        logLine("Failed to load an effect's picture: " + file);
        forgetKept(addressOf(file));
        b = make<Bitmap>(20, 20, 0xffff0000);
    }
    all[nameOf(file)] = b;
}
void EffectPictures::decode(const std::string& file) {
    ++unpacking_;
    decodePicture(this, packed_[file], file, [this, file](Ref<Bitmap> b) {
        --unpacking_;
        // If pack() came in the meantime, the bitmap is dropped. The bytes stay in packed_ for the
        // next unpack().
        if (unpacked_) keep(file, b);
    });
}
void EffectPictures::unpack() {
    if (std::exchange(unpacked_, true)) return;
    for (const auto& [file, bytes] : packed_) decode(file);
}
void EffectPictures::pack() {
    if (!std::exchange(unpacked_, false)) return;
    for (const auto& [file, bytes] : packed_) all.erase(nameOf(file));
    // The sheets hold the bitmaps, too, and would keep them in memory. of() cuts them anew.
    if (!packed_.empty()) sheets_.clear();
}

Ref<const Bitmap> EffectPictures::find(std::string_view name, bool dark) const {
    if (dark) {  // some twins spell the rest of the name in lower case
        const std::string twin = lowerCase("dark" + std::string(name));
        for (auto& [other, bitmap] : all)
            if (lowerCase(other) == twin) return bitmap;
    }
    // Also reached when a dark twin is missing: the plain picture then serves.
    const auto i = all.find(name);
    return i != all.end() ? i->second : nullptr;
}
Ref<const Bitmap> EffectPictures::getAsset(std::string_view name, bool dark) const {
    if (const auto b = find(name, dark)) return b;
    logLine("An effect has no picture " + std::string(name));
    return make<Bitmap>(100, 100, 0xffff00ff);
}
Ref<const KindPictures> EffectPictures::of(const Kind& kind, bool dark) const {
    if (!kind.sheet) return nullptr;
    Ref<const KindPictures>& pictures = sheets_[{&kind, dark}];
    if (pictures) return pictures;
    Ref<const Bitmap> b = getAsset(kind.sheet, dark);
    const bool cut = kind.cutX >= 0;
    if (cut) b = b->part({kind.cutX, kind.cutY, b->width() - kind.cutX, b->height() - kind.cutY});
    const int last = *std::max_element(kind.order.picture, kind.order.picture + kind.order.count);
    int width = kind.width, height = kind.height;
    if (kind.anySize) {
        width = b->width();
        // With the list "0-8", a sheet 900 high has pictures 100 high. At least 1, as the height
        // is a divisor below.
        height = std::max(b->height() / (last + 1), 1);
    }
    const auto sheet = make<Sheet>(b, width, height);
    const bool uneven = b->width() % width || b->height() % height;
    // Asks find() again, because a missing sheet is in the log already and the size of its violet
    // square means nothing.
    if (find(kind.sheet, dark) && ((uneven && !cut && !kind.anySize) || last >= sheet->count()))
        logLine("The pictures of " + std::string(kind.sheet) + " are of another size, or too few");
    pictures = make<KindPictures>(kind, sheet);
    return pictures;
}

}  // namespace tamlings::battle
