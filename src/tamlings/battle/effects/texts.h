// Texts that rise from a fighter. The change that they announce is applied at the same moment:
//     effects->addEffect<EffectTextHitpoints>(*enemy, -35);
#pragma once
#include "core/display/Text.h"
#include "tamlings/battle/effects/Effect.h"

namespace tamlings::battle {

// Rises and fades by itself as soon as it is on the stage, and then goes.
class DamageDisplay : public core::Text {
public:
    DamageDisplay(Markup words, const TextStyle& style);

private:
    Script rise();
};

struct EffectText : Effect {
    void say(const std::string& html, Color color = White, float size = 44);
};
struct EffectTextGeneral : EffectText {
    explicit EffectTextGeneral(std::string words = {}, float size = 44)
        : words(std::move(words)), size(size) {}
    Script play() override;
    const std::string words;
    const float size;
};
struct EffectTextHitpoints : EffectText {  // changes its health
    explicit EffectTextHitpoints(int hp = 0) : hp(hp) {}
    Script play() override;
    const int hp;
};
struct EffectTextStatus : EffectText {  // "sleep", "confuse", "disease", "poison", "hot" or "dot"
    EffectTextStatus(std::string type, int rounds) : type(std::move(type)), rounds(rounds) {}
    Script play() override;
    const std::string type;
    const int rounds;
};
struct EffectTextBuff : EffectText {  // what a move with these attributes changes
    explicit EffectTextBuff(Value attributes = {}) : attributes(std::move(attributes)) {}
    Script play() override;
    const Value attributes;
    std::vector<std::string> apply();
};

}  // namespace tamlings::battle
