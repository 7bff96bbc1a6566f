/*
 * Moves, ages and draws particles as their constant Kind describes. One call of update() is one
 * step: it moves the particle, then changes its picture, then fades it, and leaves hit and dead to
 * be read afterwards. The moves of Kind are put together from the particle's own steps, such as
 * fall() and fly(). Drawing takes bitmaps from KindPictures, which filters them when first needed.
 */
#include "tamlings/battle/effects/Particle.h"
#include "platform/draw/render.h"

namespace tamlings::battle {

const Bitmap& KindPictures::at(int i, int step) const {
    if (!kind_.filtered()) return *sheet_->at(i);
    // Kept for each picture and step. With the margin on both sides, 20 by 20 pixels become 116 by
    // 116, so that what filters add is not cut off; paint() shifts it back by the margin.
    Ref<const Bitmap>& filtered = filtered_[{i, step}];
    if (!filtered) {
        const auto plain = make<Picture>(sheet_->at(i));
        plain->filters = kind_.changing ? kind_.changing(step) : kind_.filters();
        const auto larger = make<Bitmap>(kind_.width + 2 * Kind::margin, kind_.height + 2 * Kind::margin);
        larger->draw(*plain, {.matrix = Matrix::shift(Kind::margin, Kind::margin)});
        filtered = larger;
    }
    return *filtered;
}
Rect KindPictures::place() const {
    const Rect told{float(kind_.x), float(kind_.y), float(kind_.width), float(kind_.height)};
    if (!kind_.anySize) return told;
    const auto wide = float(sheet_->at(0)->width()), high = float(sheet_->at(0)->height());
    // The told corner grows with the picture: -50 for a width of 100 becomes -75 if the sheet is
    // 150 wide.
    return {std::trunc(told.x * wide / told.w), std::trunc(told.y * high / told.h), wide, high};
}

Particle::Particle(const Kind& kind, Ref<const KindPictures> pictures)
    : kind(kind),
      pictures(std::move(pictures)),
      life(kind.life),
      fadeAfter(kind.fadeAfter),
      wait_(kind.wait) {
    if (kind.chance) frame = dice().whole(0, kind.order.count - 1);
    if (kind.faint) alpha = 0;
}

void Particle::update() {
    ++age;
    hit = false;
    // In steps of 0.25, alpha reaches 1 in the fourth update; the fifth fails this test, as 1.25
    // is not below 1.25. From then on alpha is left to others.
    if (kind.in > 0 && age * kind.in < kind.full + kind.in)
        alpha = std::min(exact(alpha + kind.in), float(kind.full));
    if (kind.speed) hit = dead = fly(kind.speed);
    if (kind.level > 0) {
        hit = dead = cross();
        if (kind.level != 1) vx = std::trunc(exact(double(vx) * kind.level));
    }
    if (kind.growth != 0) {
        scaleX = exact(scaleX + (scaleX < 0 ? -kind.growth : kind.growth));
        scaleY = exact(scaleY + kind.growth);
    }
    if (kind.move) kind.move(*this);
    dead = dead || y > float(kind.floor) || (life && age >= life);
    if (kind.every && !done) {
        --wait_;
        if (wait_ == 0) nextPicture();
    }
    // After kind.move, so that sink() can start the fading in the same update by setting fadeAfter
    // to 0.
    if (kind.out > 0 && age > fadeAfter) {
        alpha = exact(alpha - kind.out);
        dead = dead || alpha <= 0;
    }
    hit = hit || (dead && kind.lastStrikes);
}
void Particle::nextPicture() {
    wait_ = kind.every;
    ++frame;
    // A place strikes in the update in which its picture comes up.
    hit = hit || (kind.strikes >> frame & 1);
    if (frame != kind.order.count) return;
    // Back to the last picture even if the particle dies, as paint() looks up frame in the list.
    frame = kind.past == Kind::Loops ? kind.again : frame - 1;
    done = kind.past == Kind::Holds;
    dead = dead || kind.past == Kind::Dies;
}

void Kind::fall(Particle& p) { p.fall(); }
void Particle::fall() {
    x += vx;
    y += vy;
    // After the move, so that the first step has the full speed given: from -10 with a pull of 0.8
    // it rises 10, then 9.2.
    vy += gravity;
    rotation += spin;
    if (wave != 0) sway(wave);
}
Particle& Particle::fling(double newX, double newY, double pull, double turn) {
    vx = float(newX);
    vy = float(newY);
    gravity = float(pull);
    spin = float(turn);
    return *this;
}
Particle& Particle::scatter(double turn) {
    return fling(dice().real(-10, 10), dice().real(-15, -5), 0.8, std::trunc(dice().real(-turn, turn)));
}
void Kind::race(Particle& p) {
    p.hit = p.dead = p.fly(p.vx);
    // Only whole pixels count: 10 becomes 11, then 12, but 9 stays 9.
    p.vx = std::trunc(exact(p.vx * 1.1));
}
bool Particle::land() {
    fall();
    if (y < goal.y) return false;
    y = goal.y;
    return true;
}
void Kind::drop(Particle& p) { p.hit = p.dead = p.land(); }
void Kind::plunge(Particle& p) {
    p.fall();
    p.vy = std::min(p.vy, float(p.kind.fastest));
    p.hit = p.dead = p.y > p.goal.y;
}
void Kind::rise(Particle& p) {
    p.fall();
    p.hit = p.dead = p.y < p.goal.y;
}
void Kind::sink(Particle& p) {
    p.fall();
    if (p.y > p.goal.y) p.fadeAfter = 0;
}
void Kind::spin(Particle& p) { p.rotation += p.spin; }
void Particle::passes(double line) {
    if (x <= line) return;
    // The first call beyond the line strikes. It also sets done, which stops the pictures and lets
    // later calls fade the particle.
    if (done) fade(0.1);
    hit = !done;
    done = true;
}
void Particle::fade(double step) {
    alpha = exact(alpha - step);
    dead = dead || alpha <= 0;
}
void Particle::sway(double width, double turn) {
    // The width is the most that one step moves, not the whole wave: with a turn of 0.2 the swing
    // from side to side is about ten times as wide.
    x += float(width * std::sin(phase));
    phase += turn;
}
void Particle::bob(double height, double turn) {
    y += float(height * std::sin(phase));
    phase += turn;
}
Particle& Particle::stopAt(Point to) {
    goal = {std::trunc(to.x), std::trunc(to.y)};
    return *this;
}
Particle& Particle::aim(Point to) {
    stopAt(to);
    // Measured from where the particle is now, so it must be put in its place first.
    rotation = std::atan2(goal.y - y, goal.x - x) * 180 / float(M_PI);
    return *this;
}
bool Particle::fly(double speed) {
    const double dx = goal.x - x, dy = goal.y - y, far = std::hypot(dx, dy);
    // This also catches a distance of 0, by which the steps below could not divide.
    if (far <= speed) {
        x = goal.x;
        y = goal.y;
        return true;
    }
    x += float(dx / far * speed);
    y += float(dy / far * speed);
    return false;
}
bool Particle::cross() {
    x += vx;
    return vx < 0 ? x <= goal.x : x >= goal.x;
}
bool Particle::pass() {
    const bool before = passed;
    passed = cross();
    return passed && !before;
}
Particle& Particle::scale(double factor) {
    scaleX = scaleY = float(factor);
    return *this;
}
Particle& Particle::mirror(bool yes) {
    // Call it after scale(), which sets both factors anew and would undo it.
    if (yes) scaleX = -scaleX;
    return *this;
}

Particle& Particle::under(int others) {
    if (parent()) parent()->addAt(Ref(this), others);
    return *this;
}

Rect Particle::localBounds() const {
    return Container::localBounds().unite(pictures ? pictures->place() : Rect{});
}
void Particle::paint(Recorder& r) {
    if (pictures) {
        const Bitmap& b = pictures->at(kind.order.picture[frame], filterStep);
        const Rect place = pictures->place();
        const int margin = kind.filtered() ? Kind::margin : 0, x = int(place.x) - margin,
                  y = int(place.y) - margin;
        const int left = int(slide.x), top = int(slide.y);
        if (!left && !top) {
            r.picture(b, Matrix::shift(float(x), float(y)));
        } else {
            // With a slide of 10 to the right, the columns from 0 to the width less 10 remain, as
            // far as they lie in the trimmed box.
            const IRect seen = b.trim(true)->box & IRect{-left, -top, b.width() - left, b.height() - top};
            if (!seen.empty())
                r.part(b, seen, Matrix::shift(float(x + left + seen.x0), float(y + top + seen.y0)), true,
                       false);
        }
    }
    Container::paint(r);
}

}  // namespace tamlings::battle
