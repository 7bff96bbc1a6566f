/*
 * Shows words over a fighter and makes the change that they announce. An effect's play() hands its
 * words to say(), which shrinks them to fit, sets a DamageDisplay above the target and adds it to
 * stage.front. Being added starts the display's own animation, at whose end it removes itself, so
 * effects pause only briefly between texts and end while the last one is still rising. Without a
 * creature on the target the texts still appear, but no creature is changed.
 */
#include "tamlings/battle/effects/texts.h"
#include "platform/text/markup.h"
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// ---- on the stage -------------------------------------------------------------------------------

DamageDisplay::DamageDisplay(Markup words, const TextStyle& style) : core::Text("", style) {
    set(std::move(words));
    // Hidden until rise() fades it in. That waits for the stage because say() sets y only after
    // construction, and the rise starts from y.
    alpha = 0;
    on(AddedToStage, this, [this] { rise(); });
}
Script DamageDisplay::rise() {
    off(AddedToStage, this);
    tween(this, 0.8, {.y = y - 100}, {.ease = Ease::SineOut, .alongside = true});
    tween(this, 0.1, {.alpha = 1}, {.alongside = true});
    // Ends last, at 0.7 + 0.2 = 0.9 seconds against 0.8 for the rise, so awaiting this one alone
    // is enough before the removal.
    co_await tween(this, 0.2, {.alpha = 0}, {.ease = Ease::Linear, .delay = 0.7, .alongside = true});
    removeFromParent();
}

void EffectText::say(const std::string& html, Color color, float size) {
    constexpr float room = 275;
    const Markup words = markup(html);
    // The size asked for is only the upper limit: the loop below takes off 1 at a time until the
    // plain words fit into 275.
    TextStyle style{.size = size,
                    .color = color,
                    .outline = 2,
                    .outlineColor = 0xff000000,
                    .foot = 1,
                    .align = Align::Center};
    while (style.size > 1 && TextLayout(words.text, style).width() > room) --style.size;
    const auto text = make<DamageDisplay>(words, style);
    const float top = target.homeY - std::min(target.height / 2, 150.f);
    text->x = target.homeX;
    // Uses the size asked for, not the shrunken one, so long and short texts start at the same
    // height.
    text->y = top + size * 2 / 3;
    stage.front.add(text);  // stays after the effect
}

// ---- the texts ----------------------------------------------------------------------------------

static std::string change(int n) { return (n > 0 ? "+" : "") + std::to_string(n); }

Script EffectTextGeneral::play() {
    say(words, White, size);
    co_await seconds(0.3);
}
Script EffectTextHitpoints::play() {
    if (hp > 0)
        say(change(hp) + " Health", 0xff00ff00);
    else
        say(change(hp), 0xffff0000);
    if (target.creature) target.creature->changeHealth(hp);
    co_await seconds(0.3);
}
Script EffectTextStatus::play() {
    using Rounds = decltype(Tamling::rounds);
    static constexpr struct {
        const char *type, *words;
        int32_t Rounds::*field;
    } all[] = {{"sleep", "Sleep", &Rounds::sleep},       {"confuse", "Confuse", &Rounds::confuse},
               {"disease", "Disease", &Rounds::disease}, {"poison", "Poison", &Rounds::poison},
               {"hot", "Heal Over Time", &Rounds::hot},  {"dot", "Damage Over Time", &Rounds::dot}};
    // A type that is not in the table is shown as it stands and sets no rounds.
    std::string words = type;
    for (auto& status : all)
        if (type == status.type) {
            words = status.words;
            // Replaces the rounds that were left; it does not add to them.
            if (target.creature) target.creature->rounds.*status.field = rounds;
        }
    say(words, 0xffffff00);
    statusChanged = true;
    co_await seconds(0.3);
}

Script EffectTextBuff::play() {
    // The whole change is made here, before the first text; the pauses only space out the lines.
    const std::vector<std::string> lines = apply();
    statusChanged = true;
    over = lines.empty();
    for (const std::string& line : lines) {
        say(line);
        co_await seconds(0.4);
    }
}
// Changes the creature. Returns texts for the change that was asked for, even if less was possible.
std::vector<std::string> EffectTextBuff::apply() {
    // Takes the changes when there is no creature, so the texts can be worked out all the same.
    Tamling none;
    Tamling& t = target.creature ? *target.creature : none;
    // Depends on the order of Stat: nothing numbered up to MaxHealth is changed here.
    for (auto& [key, hash, value] : attributes.members())
        if (const int stat = statOf(key); stat > Stat::MaxHealth)
            t.setStat(stat, t.stat(stat) + value.toInt());
    // Turns a fraction into whole percent, so text and change agree: 0.15 gives 15, -0.1 gives
    // floor(-9.5) = -10, and 0.004 gives 0, shown as "No effect".
    const int accuracy = int(std::floor(attributes["accuracy"].toDouble() * 100 + 0.5));
    if (accuracy) t.setAccuracy(t.accuracy() + accuracy * 0.01);
    const bool negated = attributes.has("negate_elemental_advantage");
    if (negated) t.elementNegated = true;
    if (attributes.has("sleep_immune")) t.rounds.sleepImmune = attributes["rounds"].toInt();
    if (attributes.has("confuse_immune")) t.rounds.confuseImmune = attributes["rounds"].toInt();

    std::vector<std::string> lines;
    const auto given = [&](int stat) { return attributes.has(STATS[stat].key); };
    const auto amount = [&](int stat) { return attributes[STATS[stat].key].toInt(); };
    // Equal amounts share a line: 10 and 10 give "All Defenses +10", while 10 and 5 give two
    // lines, the magical one first.
    const auto tell = [&](const char* both, int magical, int physical) {
        if (given(magical) && given(physical) && amount(magical) == amount(physical))
            return lines.push_back(both + change(amount(magical)));
        for (int stat : {magical, physical})
            if (given(stat)) lines.push_back(STATS[stat].name + (" " + change(amount(stat))));
    };
    tell("All Defenses ", Stat::MagicalDefense, Stat::PhysicalDefense);
    tell("All Attacks ", Stat::MagicalAttack, Stat::PhysicalAttack);
    // Must come before Speed and accuracy are added, since it counts on the lines being those of
    // defenses and attacks alone.
    if (lines.size() == 2 && lines[0].starts_with("All D") && lines[1].starts_with("All A") &&
        amount(Stat::MagicalDefense) == amount(Stat::MagicalAttack))
        lines = {"All Stats " + change(amount(Stat::MagicalAttack))};
    if (given(Stat::Speed))
        lines.push_back(amount(Stat::Speed) ? "Speed " + change(amount(Stat::Speed)) : "No effect");
    if (attributes.has("accuracy"))
        lines.push_back(accuracy ? "Accuracy " + change(accuracy) + "%" : "No effect");
    if (negated) {
        std::string weak;
        const auto& beatenBy = elementInfo(t.element.elementID).weak;
        for (int id : beatenBy) weak += (weak.empty() ? "" : " / ") + std::string(elementInfo(id).display);
        if (weak.empty()) weak = "Elemental";
        // Two elements give "A / B Weaknesses Removed"; none gives "Elemental Weakness Removed".
        lines.push_back(weak + (beatenBy.end() - beatenBy.begin() > 1 ? " Weaknesses" : " Weakness") +
                        " Removed");
    }
    return lines;
}

static const Texts here{
    {"General", cast<EffectTextGeneral>, {.pictures = false}},
    {"Hitpoints", cast<EffectTextHitpoints>, {.pictures = false}},
    {"Buff", cast<EffectTextBuff>, {.pictures = false}},
};

}  // namespace tamlings::battle
