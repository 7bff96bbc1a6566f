/*
 * Turns a creature's state into a row of icons. init() ties the holder to a creature and its
 * signal; update() then walks the fixed table of states, drops icons whose value has become 0,
 * makes or refreshes the others, and lets layOut() place and animate the row. New icons go to the
 * end, so the table decides the order only among those that appear in the same update.
 */
#include "tamlings/battle/hud/StatusIconHolder.h"
#include <algorithm>
#include <cmath>
#include "tamlings/display/ContentPicture.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings::battle {
namespace {

using Rounds = Tamling::Rounds;

struct Status {
    int type;  // number in the picture's name
    const char* name;
    int stat = -1;                             // either the stat that has changed,
    int32_t Rounds::*rounds = nullptr;         // or the number of rounds left
    // The sources are tried in this order, and an entry with neither stat nor rounds that is not
    // type 7 ends up as accuracy. Accuracy is in whole percent: a change of -0.25 gives -25, and
    // one of 0.004 rounds to 0 and shows no icon.
    int value(const Tamling& tamling) const {  // 0: no such state
        if (stat >= 0) return tamling.change(stat);
        if (rounds) return tamling.rounds.*rounds;
        if (type == 7) return tamling.elementNegated ? tamling.element.elementID : 0;
        return int(std::lround(tamling.accuracyChange() * 100));
    }
    bool counts() const { return rounds; }
    // The value of type 7 is an element's ID and that of type 15 would suggest an end that does
    // not come, so neither is written out.
    bool numbered() const { return type != 7 && type != 15; }
};
constexpr Status all[] = {  // the order of icons that appear together
    {2, "Physical Attack", Stat::PhysicalAttack},
    {3, "Physical Defense", Stat::PhysicalDefense},
    {4, "Elemental Attack", Stat::MagicalAttack},
    {5, "Elemental Defense", Stat::MagicalDefense},
    {14, "Speed", Stat::Speed},
    {1, "Accuracy"},
    {6, "Confused", -1, &Rounds::confuse},
    {10, "Cannot be confused", -1, &Rounds::confuseImmune},
    {8, "Poisoned", -1, &Rounds::poison},
    {15, "Diseased for the whole fight: healing works half as well", -1, &Rounds::disease},
    {9, "Asleep", -1, &Rounds::sleep},
    {11, "Cannot fall asleep", -1, &Rounds::sleepImmune},
    {12, "Heals a little every round", -1, &Rounds::hot},
    {13, "Loses a little health every round", -1, &Rounds::dot},
    {7, "Has no elemental weakness"}};

}  // namespace

struct StatusIconHolder::Icon : core::Panel {
    explicit Icon(const Status& kind) : status(kind) {
        // Made before the status picture, which therefore lies over the element's sign.
        if (status.type == 7)
            element_ = put(make<ContentPicture>(core::RemotePicture::Fit{.at = core::Corner}), 3.5f, 3.5f);
        icon("StatusIcon" + std::to_string(status.type), 0, 0, core::Corner);
        arrow_ = icon("BuffArrow", 25, 7, core::Middle, 1.1f);
        number_ = text("", 2, 27, 12, White, Align::Left);  // where the next icon never covers it
        // A function instead of a finished string, because value changes while the icon lives.
        TooltipManager::addTooltip(
            this, [this] { return tells(); }, TooltipManager::Below);
    }
    // A stat at 2 gets "+2" and the raising arrow; at -1 the minus comes from the number itself.
    // Rounds get a bare number and no arrow.
    void show(int now) {
        value = now;
        const bool change = !status.counts() && status.type != 7;
        arrow_->visible = change;
        arrow_->bitmap = picture(now > 0 ? "BuffArrow" : "DebuffArrow");
        const char* const sign = change && now > 0 ? "+" : "";
        if (status.numbered()) number_->text = sign + std::to_string(now);
        if (change) number_->style.color = now > 0 ? Fresh : Salmon;
        if (element_) element_->path = elementSign(now);
    }
    // Gives for example "Speed +2", "Accuracy -25%", "Poisoned (1 round left)" or "Asleep (3
    // rounds left)".
    std::string tells() const {
        if (!status.numbered()) return status.name;
        const std::string number = (status.counts() || value < 0 ? "" : "+") + std::to_string(value);
        if (status.counts())
            return status.name + (value == 1 ? " (1 round left)" : " (" + number + " rounds left)");
        return status.name + (" " + number) + (status.type == 1 ? "%" : "");
    }
    // Refers into the table, which lasts as long as the program; update() recognises an icon by
    // this address.
    const Status& status;
    int value = 0, shown = 0;  // shown: its value at the last layout
    bool isNew = true;

private:
    Ref<ContentPicture> element_;
    Ref<Picture> arrow_;
    Ref<core::Text> number_;
};

StatusIconHolder::StatusIconHolder(float spacing, int maxFit) : spacing_(spacing), maxFit_(maxFit) {}
StatusIconHolder::~StatusIconHolder() = default;

void StatusIconHolder::init(const Ref<Tamling>& creature) {
    // Leaving early keeps the icons and avoids a second subscription to the same signal. A null
    // creature passes on and simply empties the holder.
    if (creature == tamling_) return;
    if (tamling_) tamling_->signalStatusEffectUpdate.remove(this);
    icons_.clear();
    removeAll();
    tamling_ = creature;
    if (creature) creature->signalStatusEffectUpdate.add(this, [this] { update(); });
}

void StatusIconHolder::update() {
    if (!tamling_) return;
    for (const Status& status : all) {
        const int value = status.value(*tamling_);
        const auto old = std::ranges::find_if(icons_, [&](auto& i) { return &i->status == &status; });
        if (!value && old != icons_.end()) {
            (*old)->removeFromParent();
            icons_.erase(old);
        } else if (value) {
            const Ref<Icon> icon = old == icons_.end() ? icons_.emplace_back(make<Icon>(status)) : *old;
            icon->show(value);
        }
    }
    layOut();
}
void StatusIconHolder::layOut() {
    constexpr float overlap = 33;  // pixels that each icon too many takes from the others
    const int n = int(icons_.size()), over = n - maxFit_;
    // Keeps the row about as wide as a full one. With spacing 33 and room for 4, six icons are 2
    // too many: 33 - 2 * 33 / 5 + 0.5 is 20.3, so the step is 20 and the last icon stands at 100
    // instead of 165.
    const float step =
        over <= 0 ? spacing_ : std::floor(spacing_ - float(over) * overlap / float(n - 1) + 0.5f);
    float x = 0;
    for (auto& icon : icons_) {
        add(icon);  // later icons lie above earlier ones
        // A new icon is placed at once and drops in from above; one already there glides to x,
        // which closes gaps, and flashes only if its value has changed since the last layout.
        if (icon->isNew) {
            icon->x = x;
            tweenFrom(icon, 0.2, {.y = -32}, {.alongside = true});
        } else {
            tween(icon, 0.2, {.x = x}, {.alongside = true});
            if (icon->shown != icon->value) tweenFrom(icon, 0.4, {.brightness = 2.5f}, {.alongside = true});
        }
        icon->isNew = false;
        icon->shown = icon->value;
        x += step;
    }
}

}  // namespace tamlings::battle
