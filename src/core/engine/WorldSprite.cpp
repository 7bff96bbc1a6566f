/*
 * Turns sprite records into shared looks, fetches their sheets on demand and cuts frames out of
 * them. A record becomes a WorldSprite through initSprite(), but nothing is downloaded before
 * startLoading(). The picture, preloaded or downloaded, goes through arrived() to setSheet(),
 * which works out the columns and rows that frame() needs to cut and keep single pictures.
 * forgetSheets() undoes this for downloaded sheets and leaves the sprites in place, so whoever
 * holds one can load it again. The tables behind SpriteManager live in one registry tied to the
 * App.
 */
#include "core/engine/WorldSprite.h"
#include <algorithm>
#include "core/data/GameGlobals.h"
#include "core/managers/AssetRetriever.h"
#include "platform/base/bound.h"

namespace core::engine {

std::vector<int> readFrames(std::string_view text) {
    std::vector<int> all;
    while (!text.empty()) {
        const size_t comma = text.find(',');
        all.push_back(Value(text.substr(0, comma)).toInt());
        // Without a further comma find() gives npos, and the minimum then takes off all that is
        // left. "0,1" loses "0," and then "1"; a comma at the end adds no frame.
        text.remove_prefix(std::min(comma, text.size() - 1) + 1);
    }
    return all;
}

WorldSprite::WorldSprite(const Value& record) {
    record.read("path", path);
    record.read("reg_x", regX);
    record.read("reg_y", regY);
    record.read("frame_width", frameWidth);
    record.read("frame_height", frameHeight);
    if (record["frames"].isText()) frames = readFrames(record["frames"].text());
    // The list is kept from being empty: a sprite that stands still has the one frame 0.
    if (frames.empty()) frames = {0};
    if (animated()) {
        int frequency = 0, layout = 0;
        record.read("anim_frequency", frequency);
        record.read("sheet_dir", layout);
        // The record counts in thirtieths of a second: 6 becomes 0.2 seconds.
        animDelay = float(std::max(0, frequency)) / 30;
        layout_ = Layout(std::clamp<int>(layout, Column, Grid));
    }
    for (const Value& point : record["data"]["mrp"].items())
        regPoints.push_back({float(point["x"].toDouble()), float(point["y"].toDouble())});
    std::stable_sort(regPoints.begin(), regPoints.end(), [](Point a, Point b) { return a.x < b.x; });
}

void WorldSprite::startLoading() {
    if (asked_ || sheet_ || !GameGlobals::namesFile(path)) return;
    // Set before the request, because the callback drops its picture when this is false.
    asked_ = true;
    // A preload takes the same way through arrived(), so that an override sees it too.
    if (const auto here = SpriteManager::getPreload(path)) return arrived(here);
    AssetRetriever::getImageAsset(path, this, [this](Ref<const Bitmap> picture) {
        if (!asked_) return;  // forgotten meanwhile
        // Set before arrived(), so that loaded() holds after a failure even if no sheet comes of
        // it.
        missing_ = !picture;
        arrived(picture);
    });
}
void WorldSprite::arrived(const Ref<const Bitmap>& picture) {
    if (picture)
        setSheet(picture);
    else if (!sheet_ && !animated())  // an animated thing that is missing is not marked
        setSheet(make<Bitmap>(100, 100, 0xffff00ff));
}

void WorldSprite::forgetSheet() {
    // A sheet from setSheet() alone was never asked for and could not be fetched again, so it
    // stays. A download still on its way is left to finish.
    if (!asked_ || !loaded()) return;
    asked_ = missing_ = false;
    setSheet(nullptr);
}

void WorldSprite::setSheet(const Ref<const Bitmap>& sheet) {
    sheet_ = sheet;
    // The frames were cut from the old sheet.
    cut_.clear();
    columns_ = rows_ = 1;
    if (!sheet) return;
    const auto count = [](int size, int frame) {
        // Rounded to the nearest, so a sheet slightly too small keeps its last frame: 250 pixels
        // in frames of 64 give (250 + 32) / 64 = 4. Size 0 gives no frames at all.
        return frame > 0 ? std::max(1, (size + frame / 2) / frame) : 0;
    };
    if (!animated() || (layout_ == Column && frameWidth <= 0)) frameWidth = sheet->width();
    if (!animated() || (layout_ == Row && frameHeight <= 0)) frameHeight = sheet->height();
    if (layout_ != Column) columns_ = count(sheet->width(), frameWidth);
    if (layout_ != Row) rows_ = count(sheet->height(), frameHeight);
}
// A sprite that stands still gives its whole sheet for whatever number. The reference may point
// into cut_, which a later call can enlarge and setSheet() clears: copy the Ref to keep the
// picture.
const Ref<const Bitmap>& WorldSprite::frame(int number) {
    static const Ref<const Bitmap> none;
    constexpr int most = 4096;
    if (missing_ || !animated()) return sheet_;
    if (!sheet_ || number < 0 || number >= std::min(columns_ * rows_, most)) return none;
    if (cut_.size() <= size_t(number)) cut_.resize(size_t(number) + 1);
    Ref<const Bitmap>& frame = cut_[size_t(number)];
    // Cut when first needed, counting along the rows: with 4 columns of 64 x 32, number 6 is
    // column 2 of row 1, at 128, 32.
    if (!frame)
        frame = sheet_->part(
            {number % columns_ * frameWidth, number / columns_ * frameHeight, frameWidth, frameHeight});
    return frame;
}

Ref<WorldSprite> textSprite(const std::string& message, float size, Color color) {
    const TextStyle style{.size = size, .color = color, .outline = 2, .outlineColor = 0xff000000};
    return make<WorldSprite>(Ref<const Bitmap>(textBitmap(message, style)));
}

namespace {

struct Registry : Object, Bound {  // lives as long as the program's App
    Registry() : Bound(&app()) {}
    std::map<int, Ref<WorldSprite>> byId;
    std::map<std::string, Fn<Ref<WorldSprite>(const Value&)>, std::less<>> types;
    std::map<std::string, Ref<WorldSprite>, std::less<>> special;
    std::map<std::string, Ref<const Bitmap>, std::less<>> preloads;
    void ownerGone() override;
};
Ref<Registry> theOne;
// This may destroy the very object it runs on, so nothing may follow. The next call of registry()
// starts an empty one.
void Registry::ownerGone() { theOne = nullptr; }
Registry& registry() {
    if (!theOne) theOne = make<Registry>();
    return *theOne;
}
template <class T>
T find(const std::map<std::string, T, std::less<>>& in, std::string_view name) {
    const auto found = in.find(name);
    return found == in.end() ? T() : found->second;
}

}  // namespace

Ref<WorldSprite> SpriteManager::getSprite(int id) {
    const auto& all = registry().byId;
    const auto found = all.find(id);
    return found == all.end() ? nullptr : found->second;
}
void SpriteManager::initSprite(int id, const Value& record, std::string_view basePath) {
    std::string path = (record.has("path") ? record["path"] : record["relative_path"]).toText();
    if (path == "obstruction_tile") return;
    Value whole = record;
    // These stand for no picture. The path must then stay empty, since the base path alone would
    // look like something to load.
    const bool none = path.empty() || path == "none" || path == "/";
    whole.set("path", none ? "" : std::string(basePath) + path);
    Ref<WorldSprite>& place = registry().byId[id];
    // An added type replaces the sprite at each record; things that hold the old one keep it. Any
    // other record counts only if the id has no sprite yet.
    if (const auto type = find(registry().types, record["type"].text()))
        place = type(whole);
    else if (!place)
        place = make<WorldSprite>(whole);
}

void SpriteManager::forgetSheets() {
    for (const auto& [id, sprite] : registry().byId)
        if (sprite) sprite->forgetSheet();
}

void SpriteManager::addSpriteType(std::string_view type, Fn<Ref<WorldSprite>(const Value&)> make) {
    registry().types.insert_or_assign(std::string(type), std::move(make));
}
void SpriteManager::setSpecial(std::string_view name, Ref<WorldSprite> sprite) {
    registry().special.insert_or_assign(std::string(name), std::move(sprite));
}
Ref<WorldSprite> SpriteManager::getSpecial(std::string_view name) { return find(registry().special, name); }
void SpriteManager::setPreload(std::string_view path, Ref<const Bitmap> picture) {
    registry().preloads.insert_or_assign(std::string(path), std::move(picture));
}
Ref<const Bitmap> SpriteManager::getPreload(std::string_view path) { return find(registry().preloads, path); }

}  // namespace core::engine
