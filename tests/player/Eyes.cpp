#include "Eyes.h"
#include <algorithm>
#include "core/display/StageProxy.h"
#include "core/ui/popups/PopupWindow.h"
#include "driver.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"

namespace {

struct Sight {
    Rect area, shown;  // on the stage: the whole object, and the part inside its window
    Label* words;
};

// Everything that is drawn, from bottom to top.
void collect(DisplayObject& o, Rect window, std::vector<Sight>& to) {
    if (!o.visible || o.alpha < 0.5) return;
    // Effects of a fight are no background for text.
    if (o.className() == "FightLayer") return;
    if (o.clipped) window = window.intersect(o.stageBounds());
    if (auto* const all = dynamic_cast<Container*>(&o)) {
        for (const auto& child : all->children()) collect(*child, window, to);
        return;
    }
    const Rect area = o.worldMatrix() * o.pixelBounds(), shown = area.intersect(window);
    if (!shown.empty()) to.push_back({area, shown, dynamic_cast<Label*>(&o)});
}
bool leaves(const Rect& words, const Rect& ground) {
    return words.x < ground.x - 1 || words.right() > ground.right() + 1 ||
           (ground.h > words.h * 1.5f && (words.y < ground.y - 1 || words.bottom() > ground.bottom() + 1));
}
// Whether this is the text of an enabled button that never gets a click, because something in its own window
// covers it, perhaps invisibly.
bool deaf(Label& words, Point middle) {
    auto* const button = core::UIBitmapButton::of(&words);
    if (!button || button->disabled()) return false;
    core::PopupWindow* window = nullptr;
    for (Container* around = button->parent(); around; around = around->parent()) {
        if (!around->pointerChildren) return false;
        if (!window) window = dynamic_cast<core::PopupWindow*>(around);
    }
    DisplayObject* const found = words.stage()->under(middle);
    return window && window->contains(found) && core::UIBitmapButton::of(found) != button;
}

}  // namespace

std::set<std::string> oddWords(DisplayObject& on) {
    const Rect screen{0, 0, float(on.stage()->width()), float(on.stage()->height())};
    std::vector<Sight> all;
    collect(on, screen, all);
    size_t first = 0;  // nobody needs to read what is behind the shade below an open window
    for (size_t i = 0; i < all.size(); ++i)
        if (const Rect& area = all[i].shown; area.w > screen.w - 2 && area.h > screen.h - 2) first = i;
    std::set<std::string> odd;
    for (size_t i = first; i < all.size(); ++i) {
        const auto& [own, shown, words] = all[i];
        if (!words) continue;
        const Point middle{own.x + own.w / 2, own.y + own.h / 2};
        const auto tell = [&, words = words](const std::string& fault) {
            odd.insert('"' + words->text + "\" " + fault + " at " + std::to_string(int(middle.x)) + ", " +
                       std::to_string(int(middle.y)));
        };
        const auto* const whole = dynamic_cast<core::Text*>(words->parent());
        if (whole && whole->text != words->text) tell("is cut");
        if (leaves(own, screen)) tell("leaves the screen");
        if (shown.has(middle) && deaf(*words, middle)) tell("cannot be pressed");

        for (size_t below = i; below-- > 0;) {
            const Rect& ground = all[below].shown;
            if (const Label* const others = all[below].words) {
                const Rect common = shown.intersect(ground);
                if (common.w > 3 && common.h > 3) tell("lies over \"" + others->text + '"');
            } else if (ground.has(middle)) {
                // Pictures and the filled part of a bar are no background for text.
                const bool frame = ground.w > ground.h * 1.5f && ground.h > own.h;
                if (frame && leaves(own, ground)) tell("runs out of its frame");
                if (frame || !leaves(own, ground)) break;
            }
        }
    }
    return odd;
}

TEST_CASE("eyes: notice text that is cut, covered, or outside its frame or the screen") {
    Driver d;
    const auto panel = d.stage.add(make<core::Panel>());
    panel->frame("ContentBGDark", 100, 100, 200, 40);
    const auto words = panel->text("Save", 200, 120, 16);
    d.run(0.1);
    CHECK(oddWords(d.stage).empty());
    const auto sees = [&](const std::string& fault) {
        d.run(0.1);
        return std::ranges::any_of(oddWords(d.stage), [&](auto& odd) { return odd.find(fault) != odd.npos; });
    };
    words->text = "Save and continue with all that there is";
    CHECK(sees("runs out of its frame"));
    words->maxWidth = 90;
    CHECK(sees("is cut"));
    words->text = "Save";
    const auto others = panel->text("Cancel", 220, 122, 16);
    CHECK(sees("\"Cancel\" lies over \"Save\""));
    others->x = 5;
    CHECK(sees("leaves the screen"));

    core::StageProxy::init(d.stage);
    const auto window = d.stage.add(make<core::PopupWindow>());
    using Button = tamlings::UILabelButtonNew;
    window->put(make<Button>(Button::LIGHT_GREEN, 150, 50, "Close"), -75, 0);
    d.run(1);
    CHECK(!sees("cannot be pressed"));
    window->icon("Confetti", 0, 0)->alpha = 0;
    CHECK(sees("\"Close\" cannot be pressed"));
}
