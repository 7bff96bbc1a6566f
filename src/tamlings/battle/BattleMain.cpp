#include "tamlings/battle/BattleMain.h"
#include "tamlings/ui/ask.h"

namespace tamlings::battle {

BattleMain::BattleMain(const FightData& fight, bool plainly) : fight_(fight), plainly_(plainly) {
    on(AddedToStage, this, [this] {
        if (!server_) begin();
    });
}
void BattleMain::begin() {
    server_ = make<FightCommandManager>(fight_);
    server_->signalError.once(this, [this](const std::string& why) { lose(why); });
}
void BattleMain::lose(const std::string& why) {
    notice(escapeHtml(why))->signalClosed.once(this, [this] { end(); });
}
void BattleMain::end() {
    if (std::exchange(ended_, true)) return;
    server_->close();
    emit(FightEndEvent::FIGHT_COMPLETE, FightEndEvent{});
}

}  // namespace tamlings::battle
