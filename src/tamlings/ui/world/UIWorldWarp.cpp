/*
 * Lets a player who knows the "teleport" talent pick a place, and emits ZONE_OUT_TO for it.
 * TELEPORT answers from the server are kept in locations_, and open() builds the list from them
 * anew each time. The list closes when one of its places is clicked or the pointer leaves.
 * Learning the talent sends a request, and the button stays hidden until that has ended.
 */
#include "tamlings/ui/world/UIWorldWarp.h"
#include <algorithm>
#include <cmath>
#include "core/remote/WebCommandManager.h"
#include "core/ui/buttons/UITextButton.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using core::Corner;
using G = TamlingsGlobals;

// ---- the list -----------------------------------------------------------------------------------

constexpr float rowHeight = 16;

static TextStyle underlined() {
    TextStyle style = lettering(10, White);
    style.underline = true;
    return style;
}
void UIWorldWarpPanel::init(const Value& locations) {
    removeAll();
    std::vector<std::pair<std::string, int>> places;
    float widest = 76;  // the question above the list needs this much
    for (const Value::Member& place : locations.members()) {
        // The member's name holds the zone number as text; its value is the name to show.
        const std::string name = place.value.toText();
        places.emplace_back(name, Value(std::string(place.name)).toInt());
        widest = std::max(widest, std::ceil(make<Label>(name, underlined())->width()));
    }
    std::sort(places.begin(), places.end());

    // Two places share a row, so 5 places need 3 rows and a height of 16 * 3 + 47 = 95. An empty
    // list keeps one row for its message.
    const float rows = std::max(1.f, std::ceil(float(places.size()) / 2));
    const float width = 2 * widest + 28, height = rowHeight * rows + 47;
    frame("ButtonBGDarkLightBlue", -width, 9, width, height - 9);
    icon("ButtonArrowUpDarkLightBlue", -24, 0, Corner);
    frame("ContentBGDark", 7 - width, 34, width - 14, height - 41);
    text("Where would you like to go?", 6 - width, 21, 12, 0xff1f3449, Align::Left)->style.outlineColor =
        White;
    if (places.empty()) text("Nowhere yet.", -width / 2, 45, 10, Faint);
    for (size_t i = 0; i < places.size(); ++i) {
        const auto& [name, zone] = places[i];
        // Fills row by row. At the least width of 76 the panel is 180 wide, and the columns start
        // at -168 and -82.
        const float column = i % 2 ? widest + 10 : 0;
        addPlace(name, zone, 12 - width + column, 39 + rowHeight * float(i / 2));
    }
}
void UIWorldWarpPanel::addPlace(const std::string& name, int zone, float x, float y) {
    const auto place =
        put(make<core::UITextButton>(name, underlined(), Color(0xffffcc66), Color(0xffd79100)), x, y);
    place->sounds = true;
    place->widen(5, 2);
    place->on(Click, this,
              [this, zone] { emit(TamlingsWorldEvent::ZONE_OUT_TO, {.id = zone, .warp = true}); });
}

// ---- its button ---------------------------------------------------------------------------------

UIWorldWarp::UIWorldWarp() : WorldUI({0.5f, 0}, {414, 70}, {414, -60}) {
    // Bridges the gap between the button, which ends at 27, and the list, which starts at 30.
    // Without it the pointer would leave on its way down, and Out would close the list.
    reach_ = add(make<Box>(0.f, 0.f, Color(0)));
    reach_->visible = false;
    button_ = put(make<core::UIBitmapButton>("ButtonBGWarp", 25, 27), -25, 0);
    button_->name = "warp";
    button_->faded = 1;  // it is only off while its list is open
    button_->face->text("W", 12, 12, 15, White)->style.outlineColor = 0xff13527f;
    button_->on(Click, this, [this] { open(); });
    TooltipManager::addTooltip(button_.get(), "Click to Warp");
    list_ = put(make<UIWorldWarpPanel>(), 0, 30);
    list_->visible = false;
    list_->on(Click, this, [this](PointerEvent& event) {
        // A click beside the places keeps the list open.
        if (dynamic_cast<core::UITextButton*>(core::UIBitmapButton::of(event.target.get()))) close();
    });
    on(Out, this, [this] { close(); });

    core::WebCommandManager::listen(TamlingsWebResponseType::TELEPORT, this,
                                    [this](const core::WebCommandEvent& event) {
                                        if (!event.success) return;
                                        locations_ = event.data;
                                        // An open list is built again, so that it shows the new
                                        // places.
                                        if (list_->visible) open();
                                    });
    G::player->signalTalentAdded.add(this, [this](const std::string& talent) {
        if (talent != "teleport") return;
        asking_ = true;
        // Serves success and failure alike, or a failed request would leave the button hidden.
        const auto answered = [this] { asking_ = false; };
        core::WebCommandManager::sendCommand(this, "/player_flash/teleport",
                                             {.onComplete = answered, .onFail = answered});
    });
}
void UIWorldWarp::paint(Recorder& recorder) {
    button_->visible = G::player->knowsTalent("teleport") && !asking_;
    WorldUI::paint(recorder);
}
void UIWorldWarp::open() {
    ConversationManager::forceClose();  // a bubble would cover the list
    list_->init(locations_);
    list_->visible = true;
    tweenFrom(list_, 0.1, {.alpha = 0});
    // Measured after init(), since the size depends on the places.
    const Rect list = list_->bounds();
    reach_->x = list.x;
    reach_->w = list.w;
    reach_->h = list.bottom();
    reach_->visible = true;
    button_->setDisabled(true);
}
// Also runs when the pointer leaves while the list is closed, and then changes nothing.
void UIWorldWarp::close() {
    reach_->visible = list_->visible = false;
    button_->setDisabled(false);
}

}  // namespace tamlings
