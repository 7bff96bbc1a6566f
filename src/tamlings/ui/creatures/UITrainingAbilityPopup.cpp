/*
 * Builds the details of a move as lines below each other, then puts a frame of the resulting
 * height behind them. The lines go into a panel of their own with y growing downwards; at the end
 * it is moved up as a whole, so that the card stands on its origin.
 */
#include "tamlings/ui/creatures/UITrainingAbilityPopup.h"
#include <cmath>

namespace tamlings {

using Button = UITrainingAbilityButtonNew;

UITrainingAbilityPopup::UITrainingAbilityPopup(const TamlingAbility& ability, Button::Type type) {
    // Under the pointer the card would take it from the button, whose Out closes the card.
    pointer = pointerChildren = false;
    constexpr float width = 230;
    auto all = make<core::Panel>();
    float y = 20;
    const auto line = [&](std::string text, float size, Color color) {
        auto words = all->paragraph(std::move(text), 0, y, width - 28, size, color);
        const float more = words->height();
        // A text taller than one line, taken as 1.3 times its size, moves down by half the excess:
        // 50.7 at size 13 gives (50.7 - 16.9) / 2 = 16.9.
        words->y += (more - size * 1.3f) / 2;
        y += more + 4;
    };
    line(ability.name, 18, Gold);
    // "n/a" marks a missing text. The short one steps in for the long one, and if both are missing
    // the line is left out.
    const std::string& about =
        ability.descriptionLong != "n/a" ? ability.descriptionLong : ability.descriptionShort;
    if (about != "n/a") line(about, 13, Cream);

    std::string facts;
    const auto fact = [&](const char* name, const std::string& value) {
        facts += (facts.empty() ? "" : "    ") + std::string(name) + " " + value;
    };
    // Values of 0 are left out. An accuracy of 0.95 reads "Accuracy 95%"; a fight also shows the
    // charges left, as in "Uses 3/20".
    if (ability.baseDamage > 0) fact("Power", std::to_string(ability.baseDamage));
    if (ability.accuracy > 0)
        fact("Accuracy", std::to_string(int(std::lround(ability.accuracy * 100))) + "%");
    if (ability.maxCharges > 0)
        fact("Uses", (type == Button::TYPE_FIGHT ? std::to_string(ability.charges) + "/" : "") +
                         std::to_string(ability.maxCharges));
    if (!facts.empty()) {  // always one line
        all->text(facts, 0, y, 12, Pale)->maxWidth = width - 20;
        y += 20;
    }
    for (auto& effect : effectLines(ability.attributes)) line(effect, 12, Fresh);

    if (type == Button::TYPE_ENCHANTABLE && !ability.enchanted && ability.enchant.enchantable)
        line("Click twice to enchant", 12, 0xffffb45a);
    // With y at 100 the frame reaches from -104 to 0.
    frame("ContentBGDark3Corner", -width / 2, -y - 4, width, y + 4);
    put(all, 0, -y - 4);
}

}  // namespace tamlings
