// Two creatures on the battle stage, drawn by the test:
//     Fight fight;
//     fight.effects->addEffect("action_death", *fight.enemy);
//     fight.d.run(2);
#pragma once
#include "core/display/StageProxy.h"
#include "driver.h"
#include "tamlings/battle/effects/EffectManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "test.h"

struct Fight {
    using BattleSprite = tamlings::battle::BattleSprite;
    using EffectManager = tamlings::battle::EffectManager;
    Driver d;
    Ref<tamlings::battle::FightLayer> stage =
        (core::StageProxy::init(d.stage), make<tamlings::battle::FightLayer>());
    Ref<BattleSprite> player, enemy;
    Ref<EffectManager> effects = make<EffectManager>(stage);
    std::vector<std::string> log;

    const int width, height;  // of the creatures; 0: without pictures

    explicit Fight(int width = 260, int height = 260, bool boss = false) : width(width), height(height) {
        tamlings::TamlingsGlobals::animateTamlings = false;  // blinking would use the dice
        enemy = stage->addFighter(make<BattleSprite>(214.f, -224.f, false, boss));
        player = stage->addFighter(make<BattleSprite>(-214.f, -224.f, true));
        for (auto& f : {player, enemy}) enter(*f);
        onLogLine(effects.get(), [this](std::string_view line) { log.emplace_back(line); });
        EffectManager::manifest = Value::object();
    }
    ~Fight() { EffectManager::manifest = {}; }
    void enter(BattleSprite& fighter) {
        fighter.init(make<tamlings::Tamling>(
            Value().set("offset_x", 3).set("max_health", 100).set("current_health", 60)));
        if (!width) return;
        const auto creature = make<Bitmap>(width, height);
        creature->fill({width / 4, height / 4, width / 2, height * 3 / 4}, 0xff808080);
        fighter.tamlingSprite->mainSpriteLoaded(creature);
        stopTweens(fighter.tamlingSprite);  // stops its breathing
        fighter.tamlingSprite->scaleX = fighter.tamlingSprite->scaleY = 1;
    }
};
