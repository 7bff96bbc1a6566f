// The Tamlings have their notes again, and the game begins.
#include <algorithm>
#include "film.h"
#include "tamlings/display/AnimatedTamlingSprite.h"
#include "tamlings/ui/screens/Rays.h"

namespace film {

namespace {

class Title : public Scene {
public:
    Title() {
        sky_->x = -21;
        sky_->y = -26;
        sky_->scaleX = sky_->scaleY = 0.9f;
        show(sky_, "/game/assets/backgrounds/aerobia.jpg");
        for (int i = 0; i < 6; ++i) {
            const auto& who = six_[i] = add(make<AnimatedTamlingSprite>(0.f, 165.f));
            who->init(make<Tamling>(Value().set("sprite_back", portrait(singers[i].name))), i < 3);
            who->x = 568 + aside(i) * 132;
            who->y = 570 - std::abs(aside(i)) * 12;
            who->alpha = 0;
        }
    }
    bool ready() override {
        const auto here = [](const auto& who) { return bool(who->mainSprite()); };
        return sky_->bitmap && std::all_of(std::begin(six_), std::end(six_), here);
    }
    void begin() override { play(); }

private:
    static float aside(int i) { return float(i) - 2.5f; }  // offset from the middle
    Script play() {
        for (int i = 0; i < 6; ++i) {
            sing(i);
            co_await beats(i % 3 == 2 ? 1 : 0.5);
        }
        const auto rays = addAt(make<Rays>(620.f), 1);
        const auto board = add(make<Container>());
        TextStyle letters = lettering(185, Gold);
        for (const float outline : {25.f, 9.f}) {  // a wide outline alone would leave gaps inside the letters
            letters.outline = outline;
            board->add(make<Label>("Tamlings", letters))->centerOn(0, 0);
        }
        rays->x = board->x = 568;
        rays->y = board->y = 215;
        tweenFrom(rays, 0.3, {.alpha = 0});
        tweenFrom(board, 0.3, {.scale = 2.6f, .alpha = 0}, {.ease = Ease::BackOut});
    }
    void sing(int i) {
        const auto& who = six_[i];
        who->alpha = 1;
        tweenFrom(who, 0.3, {.y = who->y + 40, .scale = 0.6f}, {.ease = Ease::BackOut});
        const auto n = add(note(singers[i].color));  // in an arc above the title
        n->x = 568 + aside(i) * 118;
        n->y = 62 + aside(i) * aside(i) * 9;
        n->rotation = aside(i) * 7;
        n->scaleX = n->scaleY = 1.3f;
        tweenFrom(n, 0.7, {.x = who->x, .y = who->y - 170, .scale = 0.2f, .rotation = -180},
                  {.ease = Ease::BackOut});
    }
    const Ref<Picture> sky_ = add(make<Picture>());
    Ref<AnimatedTamlingSprite> six_[6];
};

}  // namespace

Ref<Scene> title() { return make<Title>(); }

}  // namespace film
