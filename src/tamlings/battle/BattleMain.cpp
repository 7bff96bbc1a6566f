/*
 * Wires a fight together before it begins: the effects' signals lead to replay() and the status
 * icons, and coming to the stage leads to connect(). The destructor closes the connection.
 */
#include "tamlings/battle/BattleMain.h"
#include <cmath>
#include "core/display/StageProxy.h"

namespace tamlings::battle {

using core::StageProxy;

BattleMain::BattleMain(const FightData& fight, bool plainly) : fight_(fight), plainly_(plainly) {
    screenCover_->pointer = false;
    screenCover_->alpha = 0;
    effects_->queueComplete.add(this, [this] { replay(); });
    effects_->updateStatusIcons.add(this, [this](const Ref<Tamling>& changed) {
        // panels() needs hud_, which is null until loading is done.
        for (Side* s : {&player_, &enemy_})
            if (hud_ && changed && changed == s->tamling()) panels(*s).queue->refreshStatusIcons();
    });
    const auto place = [this] {
        screenCover_->w = StageProxy::width();
        screenCover_->h = StageProxy::height();
        messageWindowLayer_->x = std::floor(StageProxy::width() / 2);
        messageWindowLayer_->y = std::floor(StageProxy::height() / 2);
    };
    StageProxy::resized.add(this, place);
    on(AddedToStage, this, [this, place] {
        // Coming to the stage again must not connect a second time.
        if (server_) return;
        // resized reports later changes; the present size is taken here.
        place();
        connect();
    });
}
BattleMain::~BattleMain() {
    if (server_) server_->close();
}

}  // namespace tamlings::battle
