/*
 * Runs one battle effect from its cast to its end. cast() constructs it, then calls begin() and
 * starts the play() script. From then on each step() is one frame: members begin, frame() runs,
 * waits that are fulfilled resume, members end. It returns false once over is set or nothing is
 * left to wait for. The destructor stops the tweens, takes away what was added and sends both
 * fighters to rest. Helpers in between place particles and start tweens, and enter them in the
 * lists that step() and the destructor go through.
 */
#include "tamlings/battle/effects/Effect.h"
#include <algorithm>
#include "core/display/StageProxy.h"
#include "platform/draw/render.h"
#include "tamlings/battle/effects/EffectPictures.h"

namespace tamlings::battle {

using core::StageProxy;

Fighter::Fighter(BattleSprite& s)
    : sprite(s),
      isPlayer(s.isPlayer),
      looks(isPlayer ? 1 : -1),
      x(s.x),
      y(s.y),
      homeX(s.homeX),
      homeY(s.homeY),
      width(float(s.tamlingSprite->actualWidth())),
      height(float(s.tamlingSprite->actualHeight())),
      scaleX(s.tamlingSprite->scaleX),
      scaleY(s.tamlingSprite->scaleY),
      restX(scaleX),
      restY(scaleY),
      back(*s.backEffectLayer),
      front(*s.frontEffectLayer),
      outerBack(*s.outerBackEffectLayer),
      outerFront(*s.outerFrontEffectLayer),
      masked(*s.tamlingSprite->maskedLayer),
      container(*s.tamlingContainer),
      picture(*s.tamlingSprite->bitmap),
      creature(s.tamling().get()) {}

// Undoes the offsets of fighter, container, sprite and picture to find the pixel under a stage
// point. With home at 200, -200 and a picture of 80 by 100 without battle offsets, the point 200,
// -250 is pixel 40, 50. It starts from home, so a shake does not move the area, and scale is
// ignored. Half-transparent pixels do not count.
bool Fighter::covers(Point at) const {
    const Bitmap* const b = sprite.tamlingSprite->mainSprite().get();
    const Point p = at - Point{homeX, homeY} - Point{container.x, container.y} -
                    Point{sprite.tamlingSprite->x + picture.x, sprite.tamlingSprite->y + picture.y};
    return b && b->pixel(int(std::floor(p.x)), int(std::floor(p.y))).argb >> 24 == 255;
}

// ---- from the cast to the end -------------------------------------------------------------------

Ref<Effect> Effect::cast(const Fn<Ref<Effect>()>& make, Cast with) {
    if (!with.pictures) with.pictures = platform::make<EffectPictures>();
    // Comes before make(), because Fighter takes the scale it finds during construction as the one
    // to return to.
    with.target->tamlingSprite->pauseBreathing();
    // The constructor takes its setting from with_, and members find their effect through made_.
    // Both are set only during make(), so a Member cannot be created later, for example in play().
    with_ = &with;
    const Ref<Effect> e = make();
    with_ = nullptr;
    made_ = nullptr;
    e->begin();
    e->script_ = e->play();
    // The first picture is drawn before the first step(), so a tint of the whole screen has to
    // pass its brightness limit here already.
    for (Member* member : e->members_) member->endFrame();
    return e;
}
Effect::Effect()
    : with(*with_),
      caster(*with.caster),
      target(*with.target),
      stage{StageProxy::width(), StageProxy::height(), *with.stage->backEffectLayer,
            *with.stage->frontEffectLayer, *with.stage},
      dark(with.dark),
      way(target.isPlayer ? -1 : 1) {
    made_ = this;
}
Effect::~Effect() {
    // Tweens stop first, or they would go on writing to the values that comeToRest() lets glide.
    for (auto& t : tweens_) t->stop();
    for (auto& t : unwaited_) t->stop();
    for (auto& p : particles) p->removeFromParent();
    for (auto& o : shown_) o->removeFromParent();
    caster.sprite.comeToRest();
    target.sprite.comeToRest();
    stage.top.offsetLayers(0, 0);
}

bool Effect::step() {
    for (Member* member : members_) member->beginFrame();
    swept_ = false;
    frame();
    // Skipped if the sweep has already taken place during frame().
    if (!swept_) sweep();
    for (auto& wait : std::exchange(until_, {}))  // waits that are added now begin with the next frame
        if (wait.condition())
            wait.go();
        else
            until_.push_back(std::move(wait));
    for (Member* member : members_) member->endFrame();
    std::erase_if(tweens_, [](auto& t) { return !t->running(); });
    // Tweens handed to unwaited() are missing here on purpose: they do not prolong the effect,
    // though the destructor still stops them.
    return !over && (script_.running() || !tweens_.empty() || pauses_ || !quiet());
}
bool Effect::quiet() const {
    return std::none_of(particles.begin(), particles.end(), [](auto& p) { return p->kind.waitedFor; }) &&
           std::none_of(members_.begin(), members_.end(), [](Member* p) { return p->busy(); });
}

// ---- functions for effects ----------------------------------------------------------------------

Particle& Effect::put(const Kind& kind, Container& layer, double x, double y) {
    auto p = layer.add(make<Particle>(kind, with.pictures->of(kind, dark)));
    p->home = {float(x), float(y)};
    p->x = p->home.x;
    p->y = p->home.y;
    return *particles.emplace_back(p);
}
// The particle must still be in the list, for the result of find() goes to erase() unchecked.
void Effect::remove(Particle& p) {
    p.removeFromParent();
    particles.erase(std::find(particles.begin(), particles.end(), &p));
}
Particle& Effect::lob(const Kind& kind) {
    return put(kind, stage.front, caster.middle())
        .fling(way * real(11, 15), real(-15, -11), 0.8, std::trunc(real(-5, 5)));
}
// Down is positive, so vy > 0 means falling: a particle that starts below the target's y can rise
// past it without landing. The result is also stored in dead.
bool Effect::lands(Particle& p) { return p.dead = target.covers({p.x, p.y}) || (p.y > target.y && p.vy > 0); }
Particle& Effect::shoot(const Kind& kind, Point to) {
    return put(kind, stage.front, caster.x + 75 * way, caster.y - caster.height / 2).aim(to);
}
Particle& Effect::swoop(const Kind& kind, double high) {
    return put(kind, stage.front, caster.x, -high * stage.top.height()).stopAt(target.middle());
}
Particle& Effect::drop(const Kind& kind, Point to, double below) {
    return put(kind, stage.front, to.x, below - stage.top.height()).stopAt(to);
}
Particle& Effect::hop(const Kind& kind, double slowest, double fastest) {
    // y lies between -15 and -5. Adding 10 again hands around() a value from -5 to 5, so the layer
    // is chosen by the place within the ring and not by its height.
    const double angle = real(0, 2 * M_PI), y = std::sin(angle) * real(0, 5) - 10;
    Particle& p = put(kind, target.around(y + 10), std::cos(angle) * real(0, 70), y);
    p.fling(real(-3, 3), real(-fastest, -slowest), 0.9, whole(-10, 10)).rotation = whole(0, 359);
    return p.stopAt(p.home);
}
Particle& Effect::atFeet(const Kind& kind, double wide, double deep, double back) {
    const double y = real(-deep, deep);
    return put(kind, target.around(y + back), real(-wide, wide), y);
}
Particle& Effect::send(const Kind& kind, double behind, double speed) {
    const Point to = target.spot();
    Particle& p = put(kind, stage.front, caster.x - behind * way, to.y).mirror(way < 0).stopAt(to);
    p.vx = float(speed * way);
    return p;
}
// The pattern is wide enough to cover the creature during the whole slide. At width 100 and right
// 0.5 it is 200 wide and moves from -100 to -50, so -50 to 50 stays covered. For the two fades not
// to overlap, seconds must be at least 0.6.
Shape& Effect::cover(const char* name, double seconds, float strength, float right) {
    const float slide = right * target.width, left = -target.width / 2 - slide;
    Shape& pattern = tiles(name, target.masked, -2 * left, 2 * target.height);
    pattern.x = left;
    pattern.y = -target.height;
    tween(pattern, seconds, {.x = left + slide, .y = -2 * target.height}, {.ease = Ease::Linear});
    tween(pattern, 0.3, {.alpha = strength}, {.ease = Ease::Linear});
    tween(pattern, 0.3, {.alpha = 0}, {.ease = Ease::Linear, .delay = float(seconds) - 0.3f});
    return pattern;
}
// The gradient spans half the height and repeats, which makes two bands. The shape begins at y 0,
// under the creature, which reaches from -height to 0, so the caller has to move it up.
Shape& Effect::bands(uint32_t colour) {
    const Color clear = Color::rgb(colour, 0), full = Color::rgb(colour, 0.8f);
    Gradient light = Gradient::linear({0, 0}, {0, target.height / 2}, {{0, clear}, {0.5f, full}, {1, clear}});
    light.repeat = true;
    Shape& shape = show(target.masked, make<Shape>());
    shape.fill(light).rect(-target.width / 2, 0, target.width, target.height);
    return shape;
}
Ref<Tween> Effect::lunge() {
    const auto there =
        tween(caster, 0.5, {.x = target.x + 0.3f * target.width, .y = target.y - 0.3f * target.height},
              {.ease = Ease::ElasticIn});
    // The returned tween ends at the target, so a script that awaits it can show the blow while
    // the caster is on its way home.
    there->then(this, [this] { tween(caster, 0.25, {.x = caster.homeX, .y = caster.homeY}); });
    return there;
}
// In two steps: a new blur for every frame would be slow.
void Effect::blur(float share) { target.picture.filters = {Filter::blur(10 * share, 3 * share)}; }
// The blur stays until blowBack() or the fighter's rest() clears the filters.
Ref<Tween> Effect::blowAway(double far, double blurSeconds, double delay) {
    blur(0.5);
    after(blurSeconds / 2, [this] { blur(1); });
    return tween(target, 1, {.x = target.x + float(far) * way}, {.delay = float(delay), .whole = true});
}
Ref<Tween> Effect::blowBack() {
    blur(0.5);
    after(0.15, [this] { target.picture.filters.clear(); });
    return tween(target, 0.5, {.x = target.homeX}, {.whole = true});
}
Ref<Tween> Effect::springBack(double seconds, double delay) {
    return tween(target, seconds, {.scaleY = target.restY},
                 {.ease = Ease::ElasticOut, .delay = float(delay)});
}
Script Effect::flyOff(Particle& star) {
    co_await tween(star, 1,
                   {.x = star.x + whole(-100, 99),
                    .y = star.y - whole(50, 199),
                    .scale = 3,
                    .rotation = 1.f * whole(-50, 49),
                    .alpha = 0});
    star.dead = true;
}
Script Effect::comeDown(Tint& colour, double falling) {
    // The delay makes the landing fall at 0.5 seconds whatever the speed: a fall of 0.3 starts at
    // 0.2. The squash, the spring and the flash below are timed to that moment, so falling may be
    // 0.5 at most.
    tween(target, falling, {.y = target.homeY}, {.ease = Ease::Linear, .delay = 0.5f - float(falling)});
    tween(target, 0.2, {.scaleY = 0.5}, {.ease = Ease::StrongOut, .delay = 0.5});
    springBack(0.6, 0.7);
    co_await seconds(0.5);
    colour.alpha = 1;
    co_await tween(colour, 1, {.alpha = 0}, {.ease = Ease::SineIn});
    co_await seconds(0.1);
}
// A point on the upper half circle around the target, with half the stage's width as radius. On a
// stage 800 wide, angle 0 is 400 straight above, and a quarter turn is 400 to the side at the
// target's own height.
Point Effect::fromSky() const {
    const double angle = real(0, 2 * M_PI), far = std::trunc(stage.width / 2);
    return {target.x + std::trunc(float(std::sin(angle) * far)),
            target.y - std::abs(std::trunc(float(std::cos(angle) * far)))};
}
void Effect::removeAll() {
    while (!particles.empty()) remove(*particles.back());
}
// Adding the children again in order of y draws the lowest on the screen last, in front. The sort
// is stable so that children at equal height do not swap places from call to call.
void Effect::sortByDepth(Container& layer) {
    auto all = layer.children();
    std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a->y < b->y; });
    for (auto& o : all) layer.add(o);
}
Ref<const Bitmap> Effect::picture(const char* name) const { return with.pictures->getAsset(name, dark); }
Shape& Effect::tiles(const char* name, Container& layer, double width, double height) {
    Shape& s = show(layer, make<Shape>());
    s.tiles(picture(name)).rect(0, 0, float(width), float(height));
    s.alpha = 0;
    return s;
}

Ref<Tween> Effect::tween(DisplayObject& o, double seconds, const TweenTo& to, TweenHow how) {
    // Several tweens may run on one object at a time, as in cover().
    how.alongside = true;
    return tweens_.emplace_back(platform::tween(&o, seconds, to, how));
}
// Position and the rest go to the fighter, but the scale goes to the creature's sprite, which
// grows from its feet. Breathing pauses because it works on the same scale. Both tweens take
// equally long, so waiting for the returned one is enough.
Ref<Tween> Effect::tween(const Fighter& f, double seconds, const TweenTo& to, TweenHow how) {
    TweenTo place = to, size;
    std::swap(place.scaleX, size.scaleX);
    std::swap(place.scaleY, size.scaleY);
    f.sprite.tamlingSprite->pauseBreathing();
    tween(*f.sprite.tamlingSprite, seconds, size, how);
    return tween(f.sprite, seconds, place, how);
}
void Effect::after(double seconds, Fn<void()> f) {
    // Keeps step() from ending the effect before f has run.
    ++pauses_;
    platform::after(this, seconds, [this, f = std::move(f)] {
        --pauses_;
        f();
    });
}
void Effect::unwaited(const Ref<Tween>& t) {
    std::erase(tweens_, t);
    unwaited_.push_back(t);
}
// The sign of by gives the direction. From 1 with -0.25 it takes four frames, the first change
// coming one frame after the call. With by at 0 and alpha below 1 it would not end by itself.
Script Effect::fade(float& alpha, double by) {
    while (by < 0 ? alpha > 0 : alpha < 1) {
        co_await frames(1);
        alpha = exact(alpha + by);
    }
}
Wait<> Effect::frames(int n) {
    // The count goes down once per check, so 3 ends at the third check, and 1 or less at the
    // first.
    return until([n]() mutable { return --n <= 0; });
}
Wait<> Effect::until(Fn<bool()> condition) {
    return {[this, condition](Object*, Fn<void()> go) { until_.push_back({condition, go}); }};
}
Wait<> Effect::hit(Particle& p) {
    // The wait holds a reference of its own, so the flag can still be read after the particle has
    // left the list.
    return until([p = Ref(&p)] { return p->hit; });
}
Wait<> Effect::gone(Particle& p) {
    return until([p = Ref(&p)] { return p->dead; });
}

// ---- members of effects -------------------------------------------------------------------------

Member::Member() : effect(*Effect::made_) { effect.members_.push_back(this); }

Tint::Tint(Container& layer, Shade c, double fades, Ref<Box> box)
    : fades(fades),
      alpha(box->alpha),
      visible(box->visible),
      box_(box),
      own_(effect.dark ? c.dark : c.normal) {
    color(own_);
    // A tint starts invisible, and shows once something raises its alpha.
    alpha = 0;
    effect.show(layer, box);
}
Tint::Tint(const Fighter& f, Shade c, double fades)
    : Tint(f.masked, c, fades, make<Box>(f.width, f.height, 0)) {
    box_->x = -f.width / 2;
    box_->y = -f.height;
}
// Uses made_, so it works only for members created together with their effect.
Tint::Tint(Shade c, double fades) : Tint(Effect::made_->target, c, fades) {}
Tint::Tint(Container& layer, Shade c, double fades) : Tint(layer, c, fades, make<Box>(0.f, 0.f, 0)) {
    wholeScreen_ = true;
    const auto cover = [box = box_.get()] {
        // The box reaches 10 pixels beyond each side, so that a small shake of its layer bares no
        // edge. On a screen of 800 by 600 it spans -410 to 410 and -610 to 10.
        constexpr float edge = 10;
        box->w = StageProxy::width() + 2 * edge;
        box->h = StageProxy::height() + 2 * edge;
        box->x = -box->w / 2;
        box->y = -box->h + edge;
    };
    StageProxy::resized.add(box_.get(), cover);
    cover();
}
void Tint::color(uint32_t c) { box_->fill = Color::rgb(c); }
void Tint::fade(double step) {
    fades_ = true;
    if (alpha > 0) alpha = exact(alpha - step);
}

void Tint::flicker() {
    color(Effect::coin() ? 0xFFFFFF : own_);
    blink();
}
void Tint::shines(double fading) {
    every_ = 0;
    visible = true;
    fades = fading;
}

void Tint::beginFrame() {
    if (fades != 0 && alpha > 0) alpha = exact(alpha - fades);
    // With every_ at 0 there is no blinking. Otherwise the countdown restarts at every_, so 3
    // means a blink in every third step.
    if (!every_ || --wait_) return;
    wait_ = every_;
    blink();
}
// Runs after frame() and the scripts, when alpha has its value for this frame.
void Tint::endFrame() {
    if (!wholeScreen_) return;
    const float wanted = visible ? std::max(alpha, 0.f) : 0;
    const bool rises = wanted > wanted_;
    // Only the start of a rise asks, so a slow brightening over many steps uses up one permission.
    // The answer holds until the next rise begins.
    if (rises && !rises_) allowed_ = effect.stage.top.mayBrighten();
    // After a refusal the tint may get darker but not brighter than it was.
    rises_ = rises;
    wanted_ = wanted;
    // The box's alpha keeps the wanted value, and the fill scales it down to the allowed one:
    // wanted 0.8 with 0.2 allowed gives a fill of 0.25.
    shown_ = allowed_ ? wanted : std::min(wanted, shown_);
    // If a tween or a pause brightens it between two steps, that shows from the next step on.
    box_->fill = Color::rgb(box_->fill.argb, wanted > 0 ? shown_ / wanted : 0);
}

void Shake::beginFrame() {
    if (!left) return;
    const bool rest = step();
    // The last step writes 0, 0, so nothing stays displaced. Offsets count from home and do not
    // add up.
    const int x = rest ? 0 : dice().whole(x_.from, x_.to), y = rest ? 0 : dice().whole(y_.from, y_.to);
    who_ ? who_->shake(float(x), float(y)) : effect.stage.top.offsetLayers(float(x), float(y));
}

// Each call counts as one frame, so ask once per step. From wait 0, every 3 and left 2, calls 1
// and 4 are due, then no more. A negative left is not counted down and goes on without end. every
// must be at least 1, since wait would otherwise start below 0 and miss it.
bool Spawns::due() {
    if (!left || wait-- != 0) return false;
    wait = every - 1;
    if (left > 0) --left;
    return true;
}

}  // namespace tamlings::battle
