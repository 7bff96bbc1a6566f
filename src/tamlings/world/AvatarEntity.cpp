#include "tamlings/world/AvatarEntity.h"
#include <cmath>
#include "core/sound/SoundManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/paths.h"

namespace tamlings {
using namespace core::engine;

AvatarEntity::AvatarEntity(const Value& record) : Walker(record) {
    direction = readDirection(record["dir"]);
    animate();
}

void AvatarEntity::init(const AvatarLook& look) {
    WalkSheet::load(look, this, [this, asked = ++newest_](const Ref<WalkSheet>& sheet) {
        if (asked != newest_) return;
        dressed_ = asked;
        sheet_ = sheet;
        regX = sheet->open->regX;
        regY = sheet->open->regY;
        drawOffsetY = -float(regY);
        animate();
    });
}

// ---- appearance

void AvatarEntity::face(Direction to) {
    direction = to;
    animate();
}
// On the screen, north is to the upper right, and east to the lower right.
void AvatarEntity::facePoint(Point at) {
    const Point to = toScreen(at), from = toScreen(place());
    const bool up = std::ceil(to.y) < std::ceil(from.y);
    if (to.x > from.x)
        face(up ? Direction::North : Direction::East);
    else
        face(up ? Direction::West : Direction::South);
}
void AvatarEntity::animate() {
    const bool back = direction == Direction::North || direction == Direction::West;
    flipH = direction == Direction::South || direction == Direction::West;
    if (sheet_) sprite = shut_ && !back ? sheet_->shut : sheet_->open;
    const int first = back ? WalkSheet::columns : 0;
    if (!walking()) {
        animFrames = {first};
        curFrameIdx = 0;
        return;
    }
    animFrames.clear();  // keeps the step when it turns while running
    for (int i : {8, 1, 2, 3, 4, 5, 6, 7}) animFrames.push_back(first + i);
}
void AvatarEntity::blink(float seconds) {
    untilBlink_ -= seconds;
    if (untilBlink_ > 0) return;
    shut_ = !shut_;
    if (shut_)
        untilBlink_ = float(dice().real(0.1, 0.2));
    else {
        second_ = !second_ && dice().real() >= 0.6;
        untilBlink_ = float(second_ ? dice().real(0.1, 0.15) : dice().real(2, 5));
    }
    animate();
}
void AvatarEntity::footstep(const WorldZone& zone) const {
    const std::string path = contentPath(zone.getZoneFootstepSoundPath(cell()));
    const float volume = float(0.18 * zone.getZoneFootstepRegion(cell()).volumeMultiplier);
    core::SoundManager::playSFX(path, 0, 1, volume);
}
void AvatarEntity::update(const RenderState& frame) {
    RenderState mine = frame;
    mine.seconds *= pace;
    WorldEntity::update(mine);
    const bool footDown = frameChanged && walking() && curFrameIdx % 4 == 0;
    if (footDown && TamlingsGlobals::useFootsteps) footstep(frame.worldZone);
    blink(frame.seconds);
}

// ---- movement

void AvatarEntity::travelTo(Point to, bool killPath) {
    if (killPath) {
        path_.clear();
        onPath_ = false;
    }
    if (to.x == x && to.y == y) return animate();
    if (!path_.empty()) path_.erase(path_.begin());  // replaces the present step
    path_.insert(path_.begin(), to);
    facePoint(to);
}
void AvatarEntity::travelPath(const std::vector<Cell>& path) {
    path_.clear();
    for (Cell c : path) path_.push_back(middle(c));
    onPath_ = !path_.empty();
    if (onPath_) facePoint(path_[0]);
}
void AvatarEntity::killWalking() {
    path_.clear();
    onPath_ = false;
    animate();
}
void AvatarEntity::step(float seconds) {
    for (float left = curTravelSpeed * seconds; !path_.empty() && left > 0;) {
        const Point way = path_[0] - place();
        const float far = std::hypot(way.x, way.y);
        if (far > left) {
            put(place() + Point{way.x * left / far, way.y * left / far});
            return;
        }
        put(path_[0]);
        left -= far;
        path_.erase(path_.begin());
        if (!path_.empty())
            facePoint(path_[0]);
        else {
            animate();
            const bool arrived = onPath_;
            onPath_ = false;
            if (arrived) signalPathComplete.emit();
        }
    }
}

}  // namespace tamlings
