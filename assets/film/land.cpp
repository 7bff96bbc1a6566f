// The scenes outdoors: the world as the game shows it.
#include <cmath>
#include "core/data/GameGlobals.h"
#include "core/display/StageProxy.h"
#include "core/engine/Viewport.h"
#include "core/managers/AssetRetriever.h"
#include "film.h"
#include "tamlings/world/AvatarEntity.h"
#include "tamlings/world/worldSprites.h"

namespace film {
using namespace core::engine;
using core::StageProxy;

namespace {

class Creature : public Walker {
public:
    Creature(const std::string& name, Point at, int high) {
        sprite = make<world::TamlingSprite>(Value().set("path", portrait(name)), high);
        animFrames = sprite->frames;
        curFrameIdx = dice().whole(0, 40);
        put(at);
    }
    void step(float) override {
        if (!sprite->loaded()) return;
        regX = sprite->frameWidth / 2;
        regY = sprite->frameHeight - 6;
        drawOffsetY = -float(regY);
    }
    void hop(float high) {
        tween(this, beat / 2, {{&z, high}}, {.repeat = 1, .back = true, .alongside = true});
    }
};

class Land : public Scene {
public:
    Land(const std::string& map, Point at) {  // at: the point of the world in the middle of the picture
        view->camera->lookAt(at);
        const std::string url = core::GameGlobals::cdnURL + "/game/assets/world/maps/" + map + ".map";
        httpGet(this, url, [this](HttpReply& r) {
            view->setWorldZone(make<WorldZone>(readMap(r.body).value));
            dress();
        });
        app().frame.add(this, [this](float seconds) {
            if (!zone()) return;
            for (const auto& figure : zone()->additionalRenderItems)
                if (auto* walker = dynamic_cast<Walker*>(figure.get())) walker->step(seconds);
            view->render(seconds);
        });
    }
    bool ready() override { return view->complete(); }

protected:
    virtual void dress() = 0;  // adds the actors
    const Ref<WorldZone>& zone() const { return view->currentWorldZone(); }
    template <class T>
    Ref<T> bring(Ref<T> who) {
        zone()->additionalRenderItems.push_back(who);
        return who;
    }
    // Removes everything that begins in a rectangle of the screen.
    void clear(const Rect& screen, std::string_view layer = WorldZone::itemKey) {
        std::vector<Ref<WorldEntity>> there;
        zone()->grid().each(screen, [&](const Ref<WorldEntity>& e) {
            if (e->layer->name == layer && screen.has(toScreen(e->place()))) there.push_back(e);
        });
        for (const auto& e : there) zone()->removeEntity(*e);
    }
    Point above(const WorldEntity& who, float high) const { return view->worldToStage(who.place(), high); }

    const Ref<Viewport> view = add(make<Viewport>());
    const Ref<Container> air = add(make<Container>());
};

// The six Tamlings on the square of Appleford.
class Appleford : public Land {
protected:
    static constexpr Point square{2985, 4488}, overSquare{2985, 4438};
    explicit Appleford(Point at) : Land("village", at) {}
    void dress() override {
        clear({square.x - 190, square.y - 140, 380, 138});
        clear({square.x - 190, square.y - 60, 380, 110}, "shadows");
        zone()->layerByName("sky")->visible = false;
        zone()->bgColor = 0xff6cbeee;
        for (int i = 0; i < 6; ++i) {
            const Point at = square + Point{float(i) * 56 - 140, i % 2 ? -34.f : 0.f};
            six[i] = bring(make<Creature>(singers[i].name, toLand(at), 105));
        }
    }
    Ref<Creature> six[6];
};

// The island in its sky, then down to the square.
class Isle : public Appleford {
public:
    Isle() : Appleford(middle) {
        const float w = StageProxy::width(), h = StageProxy::height();
        addAt(make<Shape>(), 0)
            ->fill(Gradient::linear({0, 0}, {0, h}, {{0, 0xff3f9fe0}, {0.55f, 0xff8fd6f6}, {1, 0xffd8f4ff}}))
            .rect(0, 0, w, h);
        core::AssetRetriever::getImageAsset("/game/assets/world/sky/ParallaxCloudsNear.png", this,
                                            [this](Ref<const Bitmap> clouds) {
                                                addClouds(clouds->part({30, 68, 178, 80}));
                                            });
    }
    void begin() override {
        const Point way = overSquare - middle;
        const double x = 0.5 + double(way.x / StageProxy::width());
        const double y = 0.5 + double(way.y / StageProxy::height());
        tween(this, 8 * beat, {{&lens.zoom, 3.15}, {&lens.x, x}, {&lens.y, y}}, {.ease = Ease::SineInOut});
        for (const auto& [cloud, to] : clouds_) tween(cloud, 8 * beat, {.x = to}, {.ease = Ease::SineIn});
    }

private:
    static constexpr Point middle{3002, 4560};  // of the island
    void dress() override {
        Appleford::dress();
        zone()->bgColor = 0;  // the sky is behind it
    }
    void addClouds(const Ref<const Bitmap>& cloud) {
        static constexpr struct {
            float x, y, size, drift;
        } far[] = {{300, 260, 2.2f, 60}, {1250, 120, 1.6f, 60}, {2400, 200, 2.8f, 60},
                   {3100, 640, 2, 60},   {120, 900, 3, 60},     {2950, 1250, 3.4f, 60},
                   {500, 1500, 4, 60},   {1700, 1700, 3.2f, 60}},
          near[] = {{-250, 1350, 7, -1500}, {2700, 1560, 8, 1500}, {2900, -60, 5, 1500}};
        const auto put = [&](const auto& c, Container& on, int place) {
            const auto p = on.addAt(make<Picture>(cloud), place);
            p->x = c.x;
            p->y = c.y;
            p->scaleX = p->scaleY = c.size;
            clouds_.push_back({p, c.x + c.drift});
        };
        for (const auto& c : far) put(c, *this, 1);
        for (const auto& c : near) put(c, *air, 0);
    }
    std::vector<std::pair<Ref<Picture>, float>> clouds_;  // with their speed
};

// Each Tamling sings a note, until something takes the notes away.
class Choir : public Appleford {
public:
    Choir() : Appleford(overSquare) {}
    void begin() override {
        lens.zoom = 1.05f;
        tween(this, 12 * beat, {{&lens.zoom, 1.9}}, {.ease = Ease::SineInOut});
        sing();
    }

private:
    Script sing() {
        for (int i = 0; i < 6; ++i) {
            six[i]->hop(26);
            const Point at = above(*six[i], 100);
            notes_[i] = air->add(note(singers[i].color));
            notes_[i]->x = at.x;
            notes_[i]->y = at.y;
            notes_[i]->scaleX = notes_[i]->scaleY = 0.2f;
            tween(notes_[i], 1, {.y = at.y - 40, .scale = 0.9f}, {.ease = Ease::BackOut});
            co_await beats(i % 3 == 2 ? 2 : 1);
        }
        const auto dark = addAt(make<Box>(StageProxy::width(), StageProxy::height(), Color(0xff3a2a78)), 1);
        dark->blend = Blend::Multiply;
        dark->alpha = 0;
        tween(dark, 1.5, {.alpha = 0.85f});
        for (const auto& n : notes_) {
            const float right = StageProxy::width() + 80;
            tween(n, 0.7, {.x = right, .y = -60, .rotation = 200, .through = {{n->x - 60, n->y + 30}}},
                  {.ease = Ease::QuadIn});
            co_await beats(0.5);
        }
    }
    Ref<Shape> notes_[6];
};

// The hero finds a friend in a bush.
class Wood : public Land {
public:
    Wood() : Land("forest", {-4108, 5205}) {}
    bool ready() override { return Land::ready() && hero_->sheet(); }
    void begin() override {
        lens.zoom = 1.7f;
        tween(this, 8 * beat, {{&lens.zoom, 2.5}}, {.ease = Ease::SineInOut});
        meet();
    }

private:
    void dress() override {
        clear({-4190, 5180, 190, 130});  // makes a clearing
        clear({-4200, 5210, 210, 240}, "shadows");
        hero_ = bring(make<AvatarEntity>());
        hero_->init(hero());
        hero_->put({3010, 7390});
        bush_ = zone()->getEntityByName("tutorialBush");
        zone()->moveEntity(*bush_, bush_->place() - Point{0, 190}, WorldZone::itemKey);  // into the clearing
        friend_ = make<Creature>("mossnout", bush_->place(), 84);
    }
    Script meet() {
        hero_->travelTo({3150, 7300});
        co_await beats(2);
        hear("/game/assets/sfx/effects/leaves.mp3");
        const float home = bush_->drawOffsetX;
        for (int i = 0; i < 10; ++i) {
            bush_->drawOffsetX = home + (i % 2 ? 4.f : -4.f);
            co_await beats(0.2);
        }
        bush_->drawOffsetX = home;

        scatterLeaves();
        bring(friend_);
        friend_->hop(80);
        const Point to = toLand({-4092, 5252});
        tween(friend_, beat, {{&friend_->x, to.x}, {&friend_->y, to.y}}, {.ease = Ease::Linear});
        co_await beats(1);
        hero_->facePoint(to);
        co_await beats(1);
        addHeart(above(*friend_, 118));
        friend_->hop(20);
        co_await beats(1);
        friend_->hop(20);
    }
    void scatterLeaves() {
        const Point from = view->worldToStage(bush_->anchor(), 20);
        for (int i = 0; i < 16; ++i) {
            const auto leaf = air->add(make<Shape>());
            leaf->fill(Color(i % 3 ? 0xff58b93c : 0xffa4e05a)).line(1.5f, 0xff1f5a38);
            leaf->path({{-7, 0}, {-2, -4}, {7, 0}, {-2, 4}}, true);
            leaf->x = from.x;
            leaf->y = from.y;
            const float way = float(dice().real(-75, 75)), up = float(dice().real(30, 95));
            const TweenPath arc{{from.x + way / 2, from.y - up}};
            tween(leaf, dice().real(0.7, 1.2),
                  {.x = from.x + way, .y = from.y + 30, .rotation = way * 8, .fade = 0, .through = arc},
                  {.ease = Ease::SineOut});
        }
    }
    void addHeart(Point at) {
        std::vector<Point> outline;
        for (float t = 0; t < 6.28f; t += 0.1f)
            outline.push_back({16 * std::pow(std::sin(t), 3.f), 5 * std::cos(2 * t) + 2 * std::cos(3 * t) +
                                                                    std::cos(4 * t) - 13 * std::cos(t)});
        const auto heart = air->add(make<Shape>());
        heart->fill(Color(0xffff5a7a)).line(4, 0xff12263a).path(outline, true);
        heart->noFill().line(3, 0xffffffff).path({{-9, -3}, {-8, -6}, {-6, -8}});
        heart->x = at.x - 16;
        heart->y = at.y;
        tweenFrom(heart, 0.4, {.y = at.y + 40, .scale = 0.1f}, {.ease = Ease::BackOut});
    }
    Ref<AvatarEntity> hero_;
    Ref<WorldEntity> bush_;
    Ref<Creature> friend_;
};

}  // namespace

Ref<Scene> isle() { return make<Isle>(); }
Ref<Scene> choir() { return make<Choir>(); }
Ref<Scene> wood() { return make<Wood>(); }

}  // namespace film
