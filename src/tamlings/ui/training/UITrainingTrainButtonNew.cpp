/*
 * Offers to train or evolve one creature, shows what that costs, and lists what it would bring.
 * Whether a step is free decides nearly everything: free() feeds price(), and look() uses both to
 * lay out the button with or without a price. The button listens to its creature's record and
 * flashes while a free training waits. The list of benefits stands apart from this and is rebuilt
 * from the server's answer on each init().
 */
#include "tamlings/ui/training/UITrainingTrainButtonNew.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/ui/screens/pressTwice.h"

namespace tamlings {
using G = TamlingsGlobals;

constexpr float middle = 75;

UITrainingTrainButtonNew::UITrainingTrainButtonNew(Growth kind, bool useTP)
    : UIBitmapButton(picture(kind == Growth::Train ? "TrainingTrainButtonBG" : "TrainingEvolveButtonBG")),
      kind_(kind),
      useTP_(useTP) {
    bright = {1.25f, 1.25f, 1.25f};
    title_ = face->text(kind == Growth::Train ? "TRAIN NOW" : "EVOLVE NOW", middle, 16, 16, White);
    title_->maxWidth = 137;
    price_ = face->text("", middle, 34, 14, White);
    price_->maxWidth = 60;
    if (kind == Growth::Evolve) title_->style.outlineColor = price_->style.outlineColor = 0xff025a20;
    // The coin's picture is chosen once from useTP, and price() later takes its number by the same
    // flag, so the two agree.
    coin_ = face->icon(useTP ? "IconCurrencyTP" : "IconCurrencyPlatinum", 0, 24, core::Corner);
    // Scales a picture of any size to a height of 20: one that is 40 high gets 0.5.
    coin_->scaleX = coin_->scaleY = 20 / float(coin_->bitmap->height());
}
void UITrainingTrainButtonNew::init(const Ref<Tamling>& creature) {
    if (creature == tamling_) return;
    // The listener has to leave the old creature before tamling_ is overwritten. Otherwise updates
    // of that creature would still reach this button.
    if (tamling_) tamling_->signalUpdated.remove(this);
    tamling_ = creature;
    calls_ = nullptr;
    tamling_->signalUpdated.add(this, [this] { call(); });
    call();
}
// Runs on init() and on each update of the creature. A hold that exists already is kept, so an
// update does not restart the flashing; after stopFlashing() the next update starts it again if
// the training is still free.
void UITrainingTrainButtonNew::call() {
    if (kind_ == Growth::Evolve || !tamling_->readyToLevel)
        calls_ = nullptr;
    else if (!calls_)
        calls_ = flashing(*this, 1.7f);
}
bool UITrainingTrainButtonNew::possible() const {
    const int32_t end = kind_ == Growth::Train ? G::config->tamlingLevelCap : G::config->tamlingLastEvoLevel;
    // The limit itself is excluded: with a cap of 50, a creature at level 49 can still grow and
    // one at 50 cannot.
    return tamling_ && tamling_->level < end;
}
bool UITrainingTrainButtonNew::free() const {
    // Without a creature this is true, so price() gives 0 before it would touch the null
    // reference. With one that is not ready it is false.
    if (!tamling_ || !tamling_->readyToLevel) return !tamling_;
    // A ready creature trains for free, but evolves for free only if the next level is a multiple
    // of ten: at level 19 yes, at level 20 no.
    return kind_ == Growth::Train || (tamling_->level + 1) % 10 == 0;
}
int32_t UITrainingTrainButtonNew::price() const {
    if (free()) return 0;
    if (kind_ == Growth::Evolve) return tamling_->valorToEvolve;
    return useTP_ ? tamling_->trainingPointsNeeded : tamling_->valorToLevel;
}
void UITrainingTrainButtonNew::look(State state) {
    const bool costs = !free();
    title_->y = costs ? 16 : 25;
    price_->visible = coin_->visible = costs;
    if (costs) {
        price_->text = "for " + std::to_string(price());
        // Centres price and coin as a pair. With a coin 20 wide and a price 40 wide, the price is
        // centred on 63 and ends at 83, and the coin reaches from 88 to 108.
        price_->x = middle - coin_->width() / 2 - 2;
        coin_->x = price_->x + price_->width() / 2 + 5;
    }
    UIBitmapButton::look(state);
}

// ---- the benefits

static std::string many(const Value& count, const char* one, const char* more) {
    // The singular is a complete phrase, while the plural is appended to the number and so begins
    // with a space: 1 gives "a level", 3 gives "3 levels".
    return count.toInt() == 1 ? one : count.toText() + more;
}
struct Benefit {
    Value::Key id;
    const char* icon;
    std::string (*words)(const Value& amount);
};
static const Benefit BENEFITS[] = {
    {"level", "BenefitIconUpBlue", [](auto& n) { return "Gain " + many(n, "a level", " levels"); }},
    {"rank", "BenefitIconUpGreen", [](auto&) { return std::string("Gain a Player Rank!"); }},
    {"valor", "BenefitIconPlatinum", [](auto&) { return std::string("Earn a Platinum"); }},
    {"heal", "BenefitIconHeal", [](auto&) { return std::string("Heal Tamling"); }},
    {"ability", "BenefitIconEMark",
     [](auto& n) { return "Learn " + many(n, "a new Ability", " new Abilities"); }},
    {"evolve", "BenefitIconQMark", [](auto&) { return std::string("Evolve Tamling"); }},
    {"stats", "BenefitIconUpBlue", [](auto&) { return std::string("Increase Stats"); }},
    {"talent", "BenefitIconUpGreen", [](auto&) { return std::string("Unlock Talent Tree"); }},
    {"valor_arena", "BenefitIconPlatinum", [](auto&) { return std::string("Enter Platinum Arena"); }},
};

UITrainingBenefitPanel::UITrainingBenefitPanel(Growth kind) : kind_(kind) {
    visible = pointer = pointerChildren = false;
    // Draws the frames and the heading without rows, so the panel is complete before the first
    // benefits arrive.
    init({});
}
void UITrainingBenefitPanel::init(const Value& benefits) {
    constexpr float left = -84, rowHeight = 26;
    // Two members, such as level and heal, give 52: the outer frame is then 90 high, the inner one
    // 78, and the rows lie at 53 and 79.
    const float high = rowHeight * float(benefits.members().size());

    removeAll();
    frame("ButtonBGDarkLightBlue", left, 9, 168, 38 + high);
    icon("ButtonArrowUpDarkLightBlue", 0, 7);
    frame("ContentBGDark", left + 6, 15, 156, 26 + high);
    text(kind_ == Growth::Train ? "Train now and ..." : "Evolve now and ...", 0, 28, 12, Pale)->maxWidth =
        150;
    float y = 53;
    // The table sets the order of the rows, not the answer. y moves on only after a row is drawn,
    // so a skipped benefit leaves no gap.
    for (const Benefit& row : BENEFITS) {
        if (!benefits[row.id].toBool()) continue;
        icon(row.icon, left + 20, y);
        text(row.words(benefits[row.id]), left + 34, y, 11, White, Align::Left)->maxWidth = 126;
        y += rowHeight;
    }
}

}  // namespace tamlings
