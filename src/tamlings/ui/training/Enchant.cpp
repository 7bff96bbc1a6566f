#include "tamlings/ui/training/Enchant.h"
#include "core/sound/SoundManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/display/AnimatedTamlingSprite.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/buttons/PurchaseButton.h"
#include "tamlings/ui/buttons/UINavigationButton.h"
#include "tamlings/ui/screens/Rays.h"
#include "tamlings/ui/tooltip/TooltipCurrencyBalance.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using G = TamlingsGlobals;
using Arrow = UITutorialArrowManager;

constexpr float enchantLeft = -170, enchantTop = -134;

static bool isLesson() { return !G::completedTutorial || G::player->runMiniTutorial; }

void Enchant::open(const EnchantEvent& wish, Object* owner, Fn<void(bool)> done) {
    ConversationManager::forceClose();  // the lesson's text has done its work
    Arrow::removeArrow();
    const auto popup = make<Enchant>(wish.ability, wish.tamling);
    core::PopupWindowManager::addPopups({popup}, owner,
                                        [popup, done = std::move(done)] { done(popup->enchantSuccessful); });
}

Enchant::Enchant(const Ref<TamlingAbility>& ability, const Ref<Tamling>& creature)
    : ability_(ability), tamling_(creature) {
    offer(Currency::Gold, ability->enchant.minorCurrency, -138);
    offer(Currency::Platinum, ability->enchant.credits, 4);
    const auto watching = put(make<AnimatedTamlingSprite>(0.f, 200.f), 74, enchantTop + 124);
    watching->init(creature);
    frame("ButtonBGYellow", enchantLeft + 4, enchantTop, 140, 60);
    text("Enchant", enchantLeft + 74, enchantTop + 20, 20, White)->style.outlineColor = 0xff7e5a19;
    frame("ButtonBGDarkLightBlue3Corner", enchantLeft, enchantTop + 40, 340, 146);
    frame("ContentBGDark", enchantLeft + 10, enchantTop + 50, 320, 126);
    const auto light = put(make<core::Panel>(), enchantLeft + 12, enchantTop + 52);
    light->clipped = true;
    light->scroll = {0, 0, 316, 122};
    light->put(make<Rays>(240.f, 0.55f), 158, 76);
    const std::string& name = ability->enchant.name;
    const bool renamed = !name.empty() && name != ability->name;
    text(renamed ? ability->name + " becomes" : "More power for", 0, enchantTop + 72, 15)->maxWidth = 300;

    const auto becomes = make<TamlingAbility>();  // the move after the enchantment
    becomes->name = renamed ? name : ability->name;
    becomes->elementID = ability->elementID;
    becomes->enchanted = true;
    const auto button =
        put(make<UITrainingAbilityButtonNew>(true, UITrainingAbilityButtonNew::TYPE_NEWLY_LEARNED), -109,
            enchantTop + 89);
    button->scaleX = button->scaleY = 1.25f;
    button->pointer = button->pointerChildren = false;
    button->faded = 1;
    button->init(becomes);
    becomes_ = button->body;
    cross_ = put(make<UICloseButton>(UICloseButton::GOLD), enchantLeft + 332, enchantTop + 46);
    cross_->on(Click, this, [this] { close(); });
}
void Enchant::offer(Currency currency, int32_t price, float x) {
    const auto button = put(make<PurchaseButton>(currency, 134, 56, 23.f), x, 41);
    button->face->y = 4;
    button->price = price;
    button->on(Click, this, [=, this] { buy(currency, price); });
    if (!isLesson())  // an arrow points there during the lesson
        TooltipManager::addSpecialTooltip(button.get(),
                                          [=] { return make<TooltipCurrencyBalance>(currency); });
    if (currency == Currency::Platinum) platinum_ = button;
}

void Enchant::onEnter() {
    PopupWindow::onEnter();
    if (isLesson()) teach();
}
void Enchant::teach() {
    lesson_ = {core::holdClicks(platinum_.get()), core::holdClicks(cross_.get())};
    Arrow::addArrow(Arrow::UP, {{0.5f, 0.5f}, {-69, 97}});
}
void Enchant::letGo() { lesson_.clear(); }

void Enchant::buy(Currency currency, int32_t price) {
    const bool gold = currency == Currency::Gold;
    Arrow::removeArrow();
    if (G::player->balance(currency) < price) letGo();
    spend(
        currency, price,
        std::string("You do not have enough ") + (gold ? "Gold" : "Platinum") + " to complete this purchase.",
        [=, this] {
            const char* command = gold ? "/training/enchant" : "/player_flash/purchase_enchant_ability";
            ask(this, commandPath(command, {tamling_->playerTamlingID, ability_->abilityID}),
                {.lock = this,
                 .failText = "An error occurred when attempting to enchant. Please try again.",
                 .ok =
                     [=, this](const Value& data) {
                         enchantSuccessful = true;
                         G::player->change(currency, gold ? -price : -data["spent_platinum"].toInt());
                         core::SoundManager::playSFX("/game/assets/sfx/ui/training/train_enchant.mp3");
                         tweenFrom(becomes_, 0.4, {.color = ColorTransform::tint(0xffffffff, 1)});
                         close();
                     },
                 .failed = [this](const Value&) { letGo(); },
                 .logged = gold});
        });
}

}  // namespace tamlings
