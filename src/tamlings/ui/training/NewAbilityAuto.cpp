/*
 * Builds a popup that announces one or more learned abilities, with the creature on top and a
 * button for each ability below. The constructor makes its own ability records from the training
 * results, and the layout grows with their number. An ENCHANT event opens the enchanting window
 * over this one. A later TRAINING_INFO answer runs through update() into the same records that the
 * buttons were given, so no button has to be replaced.
 */
#include "tamlings/ui/training/NewAbilityAuto.h"
#include "core/remote/WebCommandManager.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/screens/appear.h"
#include "tamlings/ui/training/Enchant.h"
#include "tamlings/ui/training/TamlingScene.h"

namespace tamlings {

constexpr float rowsLeft = -190, rowStep = 63;

NewAbilityAuto::NewAbilityAuto(const Ref<Tamling>& creature, const TrainingResultsNew& results) {
    if (results.ability.isObject())
        learned_.push_back(make<TamlingAbility>(results.ability));
    else
        for (const Value& ability : results.abilities) learned_.push_back(make<TamlingAbility>(ability));
    const size_t count = learned_.size();
    // Two abilities share a row, and the division is between whole numbers: 1 or 2 give 0 more
    // rows, 3 or 4 give 1. The max() keeps an empty list from wrapping round below zero. With 3
    // abilities top is -177 and high 249, against -150 and 189 for one.
    const float more = float((std::max<size_t>(count, 1) - 1) / 2);  // rows after the first
    const float top = -150 - 27 * more, high = 189 + 60 * more;

    const auto next = put(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 103, 44, "Continue"), -51,
                          top + high + 68);
    next->inverted = true;
    next->on(Click, this, [this] { close(); });
    watching_ = put(make<AnimatedTamlingSprite>(0.f, 200.f), 92, top + 122);
    watching_->init(creature);
    frame("ButtonBGDarkGreen", rowsLeft + 4, top, 160, 60);
    const auto title =
        text(count > 1 ? "New Abilities!" : "New Ability!", rowsLeft + 84, top + 20, 18, White);
    title->maxWidth = 146;
    title->style.outlineColor = Moss;
    put(make<Box>(365.f, high - 11, TamlingScene::noGround), rowsLeft + 8, top + 46);
    frame("TrainingEvolvedFrame", rowsLeft, top + 38, 381, high);
    const std::string news = count > 1 ? std::to_string(count) + " new abilities!" : "a new ability!";
    text(creature->name + " has learned " + news, 0, top + 57, 15, White)->maxWidth = 310;

    for (size_t i = 0; i < count; ++i) {
        // With 3 abilities the first two stand at -168 and -8, and the third, alone at i = 2, goes
        // to -88 one row lower.
        const bool right = i % 2, last = i + 1 == count, end = right || last;
        float x = right ? -8 : -168;
        if (last && !right) x = -88;  // alone in its row
        buttons_.push_back(
            put(make<UITrainingAbilityButtonNew>(end), x, top + 116 + 2 * more + rowStep * float(i / 2)));
        buttons_.back()->init(learned_[i], creature);
    }
    const auto up = icon("TutorialArrowSmall", -14, top + high + 18, core::Corner, 0.42f);
    up->rotation = -90;
    icon("ButtonBGEnchant", 0, top + high + 19, {0.5f, 0});
    text("Click an Ability to Enchant", 0, top + high + 44, 15, White)->maxWidth = 190;

    on(EnchantEvent::ENCHANT, this, [this](EnchantEvent& e) { Enchant::open(e, this, [](bool) {}); });
    core::WebCommandManager::listen(TamlingsWebResponseType::TRAINING_INFO, this,
                                    [this](const core::WebCommandEvent& event) {
                                        if (event.success) update(event.data["tamling"]["abilities"]);
                                    });
}
void NewAbilityAuto::onAdded() {
    PopupWindow::onAdded();
    for (const auto& button : buttons_) popIn(*button, 0.4);
    tweenFrom(watching_, 0.3, {.y = watching_->y + 90},
              {.ease = Ease::BackOut, .delay = 0.6f, .alongside = true});
}
void NewAbilityAuto::update(const Value& abilities) {
    const std::vector<Value> all = abilities.values();
    // A record without a match in the answer stays as it was.
    for (const auto& ability : learned_)
        for (const Value& data : all)
            if (data["ability_id"].toInt() == ability->abilityID) {
                ability->update(data);
                break;
            }
}

}  // namespace tamlings
