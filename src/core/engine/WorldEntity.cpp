#include "core/engine/WorldEntity.h"
#include <algorithm>

namespace core::engine {

WorldEntity::WorldEntity(const Value& r) {
    put(engine::corner(readCell(r)));
    r.read("wx", x);
    r.read("wy", y);
    r.read("z", z);
    r.read("name", name);
    direction = readDirection(r["dir"]);
    int interaction = 0;
    r.read("intr", interaction);
    interactable = interaction != 0 && interaction != -1;
    r.read("tt", tooltip);
    r.read("hflip", flipH);
    r.read("vflip", flipV);
    r.read("renderable", renderable);
    r.read("drawOffsetX", drawOffsetX);
    r.read("drawOffsetY", drawOffsetY);
    if (r.has("trigger")) trigger = std::make_unique<EntityTrigger>(r["trigger"]);

    r.read("gsid", spriteId);
    sprite =
        spriteId > 0 ? SpriteManager::getSprite(spriteId) : SpriteManager::getSpecial(r["special"].text());
    if (sprite) {
        animFrames =
            spriteId > 0 && r["anim_frames"].isText() ? readFrames(r["anim_frames"].text()) : sprite->frames;
        if (animFrames.size() > 1) curFrameIdx = dice().whole(0, int(animFrames.size()) - 1);  // not in step
        regX = flipH ? sprite->frameWidth - sprite->regX : sprite->regX;
        regY = flipV ? sprite->frameHeight - sprite->regY : sprite->regY;
    }
    r.read("reg_x", regX);
    r.read("reg_y", regY);
}

void WorldEntity::update(const RenderState& frame) {
    frameChanged = false;
    if (animFrames.size() < 2 || !sprite || !sprite->loaded()) return;
    if ((sinceFrame_ += frame.seconds) < sprite->animDelay - 1e-4f) return;
    sinceFrame_ = sprite->animDelay > 0 ? std::fmod(sinceFrame_ + 1e-4f, sprite->animDelay) : 0;
    curFrameIdx = (curFrameIdx + 1) % int(animFrames.size());
    frameChanged = true;
}

const Ref<const Bitmap>& WorldEntity::frame() const {
    static const Ref<const Bitmap> none;
    const size_t i = size_t(curFrameIdx);
    return sprite && i < animFrames.size() ? sprite->frame(animFrames[i]) : none;
}
Point WorldEntity::size() const {
    return sprite->sizes.empty() ? Point{1, 1} : sprite->sizes[size_t(curFrameIdx) % sprite->sizes.size()];
}
Point WorldEntity::corner(const Bitmap& p) const {
    const Point s = toScreen(place(), z);
    return {wholePixel(s.x) - float(p.width() / 2) + wholePixel(drawOffsetX),
            wholePixel(s.y) + wholePixel(drawOffsetY)};
}
Point WorldEntity::anchor() const {
    const Point s = toScreen(place());
    const float width = sprite ? float(sprite->frameWidth) : 0;
    return toLand({s.x - width / 2 + float(regX) + drawOffsetX, s.y + float(regY) + drawOffsetY});
}

// How far below its upper edge the picture stands on the ground. Long things stand on a line: the part that
// counts is the one in the middle of the view, where the player walks.
float WorldEntity::groundLine(float cameraX) const {
    if (!sprite || sprite->regPoints.empty()) return float(regY);
    const auto& line = sprite->regPoints;
    const float w = float(sprite->frameWidth), h = float(sprite->frameHeight);
    const float left = x - y - w / 2, at = flipH ? w - (cameraX - left) : cameraX - left;
    size_t i = 0;
    while (i + 1 < line.size() && line[i + 1].x <= at) ++i;
    float down = line[i].y;
    if (i + 1 < line.size() && at > line[i].x)
        down += (line[i + 1].y - down) * (at - line[i].x) / (line[i + 1].x - line[i].x);
    return (flipV ? h - down : down) - z;
}
// First by height on the screen, then from left to right, then by height above the ground.
uint64_t WorldEntity::depth(float cameraX) const {
    const auto part = [](float v, int bits) {
        const float half = float(1 << (bits - 1));
        return v > -half ? uint64_t(wholePixel(std::min(v, half - 1)) + half) : 0;
    };
    return part((x + y) / 2 + groundLine(cameraX) + drawOffsetY, 23) << 41 | part(x - y, 23) << 18 |
           part(z, 18);
}

}  // namespace core::engine
