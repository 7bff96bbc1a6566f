/*
 * Builds a thing from a map record, runs its animation and works out where its picture lies and
 * what it covers. frame() and corner() give the picture and its place; ground() finds the point
 * that stands on the land, on which both anchor() and depth() rest. For things that stand on a
 * line this point depends on the camera, so depth() stores the camera's position before it asks.
 */
#include "core/engine/WorldEntity.h"
#include <algorithm>

namespace core::engine {

WorldEntity::WorldEntity(const Value& record) {
    // The cell gives a first place, which wx and wy then replace if the record has them.
    put(engine::corner(readCell(record)));
    record.read("wx", x);
    record.read("wy", y);
    record.read("z", z);
    record.read("name", name);
    direction = readDirection(record["dir"]);
    int interaction = 0;
    record.read("intr", interaction);
    interactable = interaction != 0 && interaction != -1;
    record.read("tt", tooltip);
    record.read("hflip", flipH);
    record.read("vflip", flipV);
    record.read("renderable", renderable);
    record.read("drawOffsetX", drawOffsetX);
    record.read("drawOffsetY", drawOffsetY);
    if (record.has("trigger")) trigger = std::make_unique<EntityTrigger>(record["trigger"]);

    record.read("gsid", spriteId);
    sprite = spriteId > 0 ? SpriteManager::getSprite(spriteId)
                          : SpriteManager::getSpecial(record["special"].text());
    if (sprite) {
        animFrames = spriteId > 0 && record["anim_frames"].isText() ? readFrames(record["anim_frames"].text())
                                                                    : sprite->frames;
        if (animFrames.size() > 1) curFrameIdx = dice().whole(0, int(animFrames.size()) - 1);  // not in step
        // A flip mirrors the sprite's point: 30 in a frame 80 wide becomes 50. Values from the
        // record are read afterwards and taken as they are.
        regX = flipH ? sprite->frameWidth - sprite->regX : sprite->regX;
        regY = flipV ? sprite->frameHeight - sprite->regY : sprite->regY;
    }
    record.read("reg_x", regX);
    record.read("reg_y", regY);
}

void WorldEntity::update(const RenderState& frame) {
    frameChanged = false;
    if (animFrames.size() < 2 || !sprite || !sprite->loaded()) return;
    sinceFrame_ += frame.seconds;
    if (sinceFrame_ < sprite->animDelay - 1e-4f) return;
    // One frame forward at most, however long it took: with a delay of 0.1, 0.25 seconds move it
    // by one and leave 0.05. The small tolerance lets a sum just short of the delay count. A delay
    // of zero changes the frame at every update.
    sinceFrame_ = sprite->animDelay > 0 ? std::fmod(sinceFrame_ + 1e-4f, sprite->animDelay) : 0;
    curFrameIdx = (curFrameIdx + 1) % int(animFrames.size());
    frameChanged = true;
}

const Ref<const Bitmap>& WorldEntity::frame() const {
    // The result is a reference, so the empty one has to outlive the call. An index outside
    // animFrames gives it too.
    static const Ref<const Bitmap> none;
    const size_t i = size_t(curFrameIdx);
    return sprite && i < animFrames.size() ? sprite->frame(animFrames[i]) : none;
}
// Needs a sprite. If there are fewer stretches than frames, they repeat.
Point WorldEntity::stretch() const {
    const auto& all = sprite->stretches;
    return all.empty() ? Point{1, 1} : all[size_t(curFrameIdx) % all.size()];
}
Point WorldEntity::corner(const Bitmap& picture) const {
    const Point point = toScreen(place(), z);
    return {wholePixel(point.x) - float(picture.width() / 2) + wholePixel(drawOffsetX),
            wholePixel(point.y) + wholePixel(drawOffsetY)};
}
Point WorldEntity::anchor() const {
    const Point point = toScreen(place()), on = ground();
    const float width = sprite ? float(sprite->frameWidth) : 0;
    return toLand({point.x - width / 2 + on.x + drawOffsetX, point.y + on.y + drawOffsetY});
}

// The point of its picture that stands on the ground. Long things stand on a line: the part that counts is the
// one in the middle of the view, where the player walks.
Point WorldEntity::ground() const {
    if (!sprite || sprite->regPoints.empty()) return {float(regX), float(regY)};
    const auto& line = sprite->regPoints;
    const float width = float(sprite->frameWidth), height = float(sprite->frameHeight);
    // The middle of the view, counted from the picture's left edge: with the edge at 300 and the
    // view at 350 it is 50, or 150 in a flipped picture 200 wide. It is then kept within the ends
    // of the line.
    const float view = viewX_ - (x - y - width / 2), middle = flipH ? width - view : view;
    const float at = std::max(line.front().x, std::min(line.back().x, middle));
    // The points must be sorted by x. The search stops where the next one lies beyond at, so the
    // division below is never by zero. Between (0, 10) and (100, 60), 25 gives 22.5.
    size_t i = 0;
    while (i + 1 < line.size() && line[i + 1].x <= at) ++i;
    float down = line[i].y;
    if (i + 1 < line.size()) down += (line[i + 1].y - down) * (at - line[i].x) / (line[i + 1].x - line[i].x);
    return {flipH ? width - at : at, (flipV ? height - down : down) - z};
}
// First by height on the screen, then from left to right, then by height above the ground.
uint64_t WorldEntity::depth(float cameraX) {
    // Has to be stored before ground() is called below.
    viewX_ = cameraX;
    // Adds half the range, so that negative values sort below positive ones without a sign: with
    // 18 bits, 0 becomes 131072 and 5 becomes 131077. Values out of range stop at its ends and
    // cannot spill into the neighbouring part.
    const auto part = [](float value, int bits) {
        const float half = float(1 << (bits - 1));
        return value > -half ? uint64_t(wholePixel(std::min(value, half - 1)) + half) : 0;
    };
    // 23, 23 and 18 bits fill the 64 exactly; a wider part needs other shifts and a narrower
    // neighbour.
    return part((x + y) / 2 + ground().y + drawOffsetY, 23) << 41 | part(x - y, 23) << 18 | part(z, 18);
}

}  // namespace core::engine
