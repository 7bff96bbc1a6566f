#include "tamlings/world/Companion.h"
#include <cmath>
#include "core/data/GameGlobals.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/paths.h"
#include "tamlings/world/worldSprites.h"

namespace tamlings {
using namespace core::engine;
using G = TamlingsGlobals;

static Ref<WorldSprite> shadow() {
    constexpr int wide = 58, high = 22;
    const auto oval = make<Shape>();
    oval->fill(0x4d1c4440).ellipse(0, 0, wide, high);
    const auto picture = make<Bitmap>(wide, high);
    picture->refine();
    picture->draw(*oval);
    return make<WorldSprite>(Ref<const Bitmap>(picture));
}

Companion::Companion(World& world) : world_(world) {
    name = "companion";
    shadow_->sprite = shadow();
    shadow_->regY = shadow_->sprite->frameHeight / 2;
    shadow_->drawOffsetX = 3;
    shadow_->drawOffsetY = -float(shadow_->regY);
    G::player->tamlingsNew.signalUpdated.add(this, [this] { look(); });
    world.signalEntered.add(this, [this] { join(); });
    look();
}
void Companion::look() {
    const auto& team = G::player->tamlingsNew.active();
    const std::string picture = team.empty() ? "" : contentPath(team[0]->spriteHouse);
    renderable = core::GameGlobals::namesFile(picture);
    if (!renderable || picture == picture_) return;
    picture_ = picture;
    sprite = make<world::TamlingSprite>(Value().set("path", picture), 76);
    animFrames = sprite->frames;
}

void Companion::join() {
    standBeside();
    auto& figures = world_.zone()->additionalRenderItems;
    figures.insert(figures.end(), {shadow_, this});
}

static float length(Point way) { return std::hypot(way.x, way.y); }

// The nearest free place behind the player or beside them, where both can be seen. The first is behind their
// left shoulder: the pictures look to the left, and the player would hide a face on the right.
Point Companion::beside() const {
    constexpr float c = cellSize;
    const Point player = world_.avatar->place();
    Point nearest = place();
    float least = 1e6f;
    for (const Point aside : {Point{-c, 0}, Point{0, -c}, Point{-c, c}, Point{c, -c}}) {
        const Point at = player + aside;
        if (world_.zone()->pathfinder.getBlocked(cellAt(at)) || length(at - place()) >= least) continue;
        nearest = at;
        least = length(at - place());
    }
    return nearest;
}
void Companion::standBeside() {
    put(world_.avatar->place());
    put(beside());
    trail_ = {place(), world_.avatar->place()};
}
bool Companion::coversPlayer() const {
    const Point from = toScreen(place()) - toScreen(world_.avatar->place());
    return std::abs(from.x) < 60 && from.y > -10 && from.y < 60;
}

void Companion::step(float seconds) {
    constexpr float behind = 1.7f * cellSize, near = 4;
    const Point player = world_.avatar->place();
    if (length(player - trail_.back()) > 4 * cellSize) standBeside();  // a scene has moved the player
    if (length(player - trail_.back()) > near) trail_.push_back(player);
    float left = length(player - trail_.back());
    size_t i = trail_.size() - 1;
    for (; i > 0 && left < behind; --i) left += length(trail_[i] - trail_[i - 1]);
    const Point before = place();
    if (left >= behind) {  // between the points i and i + 1
        const Point way = trail_[i + 1] - trail_[i];
        const float part = (left - behind) / std::max(length(way), 0.01f);
        put(trail_[i] + Point{way.x * part, way.y * part});
        trail_.erase(trail_.begin(), trail_.begin() + int(i));
    }
    if (!world_.avatar->walking() && coversPlayer()) {
        const Point way = beside() - place();
        const float part = std::min(1.f, 5 * cellSize * seconds / std::max(length(way), 0.01f));
        put(place() + Point{way.x * part, way.y * part});
        trail_ = {place(), player};
    }
    const Point way = toScreen(place()) - toScreen(before);
    if (way.x != 0) flipH = way.x > 0;
    const bool moves = way.x != 0 || way.y != 0;
    hop_ = moves || hop_ > 0 ? hop_ + seconds * 3.5f : 0;
    if (hop_ >= 1) hop_ = moves ? hop_ - 1 : 0;
    z = 9 * std::sin(hop_ * 3.14159f);
    shadow_->put(place());
    shadow_->renderable = renderable && sprite && sprite->loaded();
    if (!sprite || !sprite->loaded()) return;
    regX = sprite->frameWidth / 2;
    regY = sprite->frameHeight - 6;
    drawOffsetY = -float(regY);
}

}  // namespace tamlings
