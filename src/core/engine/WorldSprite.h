// The look of a kind of thing: one sheet from the content server, cut into frames, shared by all things that
// look like that.
#pragma once
#include <map>
#include "core/engine/iso.h"

namespace core::engine {

class WorldSprite : public Object {
public:
    explicit WorldSprite(const Value& record = {});
    explicit WorldSprite(const Ref<const Bitmap>& picture) { setSheet(picture); }

    std::string path;                     // on the content server; empty: its sheet comes by setSheet()
    int regX = 0, regY = 0;               // the point of a frame that stands on the ground
    std::vector<Point> regPoints;         // or a line of them, from left to right: see WorldEntity
    std::vector<int> frames{0};           // the animation
    std::vector<Point> stretches;         // factors for each of them, if it breathes: about the lower middle
    float animDelay = 0;                  // seconds from one to the next
    int frameWidth = 0, frameHeight = 0;  // 0: as the sheet; nothing is seen if it is to be cut there
    bool animated() const { return frames.size() > 1; }

    void startLoading();  // once
    bool loaded() const { return sheet_ || missing_; }
    bool coming() const { return asked_ && !loaded(); }
    void setSheet(const Ref<const Bitmap>& sheet);
    void forgetSheet();  // downloads it again when it is next seen; keeps one that was given by setSheet()
    const Ref<const Bitmap>& frame(int number);  // none while there is no sheet

protected:
    // The download has ended; null: it failed. Override to turn the picture into a sheet.
    virtual void arrived(const Ref<const Bitmap>& picture);

private:
    enum Layout : uint8_t { Column, Row, Grid } layout_ = Column;
    bool asked_ = false, missing_ = false;  // asked: for a picture that is on its way, or here
    int columns_ = 1, rows_ = 1;
    Ref<const Bitmap> sheet_;
    std::vector<Ref<const Bitmap>> cut_;
};

std::vector<int> readFrames(std::string_view text);  // "0,1,2"

// A line of text as a thing in the world.
Ref<WorldSprite> textSprite(const std::string& message, float size = 16, Color color = 0xffffffff);

// All sprites by their ids. An id means the same in every zone, so its first record stays. Only sprites of
// types that the game has added are made anew for each zone.
class SpriteManager {
public:
    static Ref<WorldSprite> getSprite(int id);
    static void initSprite(int id, const Value& record, std::string_view basePath);
    static void forgetSheets();  // to free memory when the player leaves a zone

    // For the game: its own types of sprites, sprites with a name, pictures that need no download.
    static void addSpriteType(std::string_view type, Fn<Ref<WorldSprite>(const Value& record)> make);
    static void setSpecial(std::string_view name, Ref<WorldSprite> sprite);
    static Ref<WorldSprite> getSpecial(std::string_view name);
    static void setPreload(std::string_view path, Ref<const Bitmap> picture);
    static Ref<const Bitmap> getPreload(std::string_view path);
};

}  // namespace core::engine
