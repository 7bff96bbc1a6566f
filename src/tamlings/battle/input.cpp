// Sends the player's choices to the server, whose answers decide what happens.
#include "core/sound/SoundManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/battle/BattleMain.h"
#include "tamlings/battle/hud/capturePopups.h"
#include "tamlings/data/TamlingsAssetPaths.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/ui/popups/Confirmation.h"

namespace tamlings::battle {

using core::PopupWindowManager;
using G = TamlingsGlobals;

void BattleMain::listenToHud() {
    UIFightActionBar& bar = *hud_->actionBar;
    bar.on(AbilitySelectedEvent::ABILITY_SELECTED, this,
           [this](AbilitySelectedEvent& e) { useAbility(*e.ability); });
    bar.on(ItemSelectedEvent::SPECIAL_ATTACK_SELECTED, this,
           [this](ItemSelectedEvent& e) { useItem(*e.item); });
    bar.on(ItemSelectedEvent::ITEM_SELECTED, this, [this](ItemSelectedEvent& e) { useItem(*e.item); });
    bar.on(TamlingSelectedEvent::TAMLING_SELECTED, this,
           [this](TamlingSelectedEvent& e) { askToSwitch(e.tamling); });
    hud_->captureButton->on(CAPTURE_TAMLING, this, [this] { capture(); });
    hud_->fleeButton->on(Click, this, [this] { flee(); });
}
// Each choice calls this before it tells the server. With choosing_ off, a second click finds the
// turn closed, and it stays closed until onGameTurnStart opens the next one.
void BattleMain::choose() {
    choosing_ = false;
    hud_->player.hideTimer();
    hud_->disable();
    say("");
}

void BattleMain::useAbility(TamlingAbility& ability) {
    if (!choosing_) return;
    endTutorialStep();
    choose();
    // The charge is not taken yet, because the server may refuse. The move waits here until
    // countChoice takes the charge, or tellOfRefusal or an expired turn drops it.
    offeredMove_ = &ability;
    if (ability.elementID) effects_->addEffect(EffectManager::castOf(ability.elementID), *player_.fighter);
    say(player_.who->currentTamling->name + " uses " + (ability.enchanted ? "Enchanted " : "") +
        ability.name + ".");
    server_->useAbility(ability.abilityID);
}
void BattleMain::useItem(InventoryItem& item) {
    if (!choosing_) return;
    choose();
    offeredItem_ = &item;
    say(player_.who->currentTamling->name + " uses " + item.name + ".");
    server_->useItem(item.itemID);
}

// The server ends the turn in which it accepts a choice. If it refuses one, it starts the turn again.
void BattleMain::countChoice() {
    // Taking the offer out as it is read keeps one choice from being counted again at the end of a
    // later turn.
    const Ref<TamlingAbility> move = std::exchange(offeredMove_, nullptr);
    if (move && move->charges > 0) --move->charges;
    const Ref<InventoryItem> item = std::exchange(offeredItem_, nullptr);
    if (!item) return;
    if (item->category == "special") hud_->actionBar->magicUsed = true;
    // This test must come before the subtraction. Of two potions one is left, unmarked; in the
    // other order the count would drop from 2 to 1 and the remaining one would be marked as used
    // at once.
    if (item->itemCount() == 1) item->usedInBattle = true;
    if (item->itemCount() > 1) item->setItemCount(item->itemCount() - 1);
}
// Runs at the start of the player's turn. An accepted item has been taken out by countChoice, so
// one that is still here was refused. With none here, the bar's earlier refusal is cleared.
void BattleMain::tellOfRefusal() {
    offeredMove_ = nullptr;
    const Ref<InventoryItem> item = std::exchange(offeredItem_, nullptr);
    hud_->actionBar->refused = item;
    if (item) say(item->name + " would do nothing now.");
}

void BattleMain::askToSwitch(const Ref<Tamling>& tamling) {
    if (!choosing_ || switchPopup_) return;
    hud_->actionBar->askedAbout = tamling;
    const auto question = make<Confirmation>(
        "Are you sure you want to switch Tamlings?", this,
        Confirmation::Choice{.title = "Switch?",
                             .confirm = "Yes",
                             .cancel = "No",
                             .confirmed = [this, tamling = tamling.get()] { switchTo(*tamling); },
                             .instant = true});
    // Runs for either answer, and also when onGameTurnExpired closes the question, so the
    // highlight goes with the popup.
    question->signalClosed.once(this, [this] { hud_->actionBar->askedAbout = {}; });
    show(switchPopup_, question);
}
void BattleMain::switchTo(const Tamling& tamling) {
    // The turn may have ended while the question was open.
    if (!choosing_) return;
    choose();
    player_.who->currentTamling->isActive = false;
    // The creature leaves before the server has agreed. This flag lets afterExpired bring it back
    // if the turn ran out first.
    left_ = true;
    effects_->addEffect("action_exit", *player_.fighter);
    server_->switchTamling(tamling.playerTamlingID);
}
void BattleMain::flee() {
    // This branch comes before choose because watch also offers flight while there is no hud_ yet,
    // and choose needs one.
    if (hangs_) {  // a silent server need not agree
        server_->flee();
        return breakOff();
    }
    if (!choosing_) return;
    choose();
    server_->flee();
}

// Popups close with the fight. While the player names a creature, commands from the server wait.
void BattleMain::show(Weak<core::PopupWindow>& place, const Ref<core::PopupWindow>& popup) {
    // The place is captured by reference for the closing handler, so it must be a member and not a
    // local variable.
    place = popup;
    popup->signalClosed.once(this, [this, &place] {
        // Must be emptied before the replay: busy() looks at namePopup_, and would otherwise still
        // hold the commands back.
        place = {};
        replay();
    });
    PopupWindowManager::addPopups(popup);
}

// ---- capture ------------------------------------------------------------------------------------

// The first attempt is free. Every later one is bought, and cannot fail.
void BattleMain::capture() {
    if (!choosing_) return;
    endTutorialStep();
    // The flag is set by the same step that reads it, so the second call already goes on to the
    // offer, whatever came of the first attempt.
    if (!std::exchange(captureAttempted_, true)) {
        choose();
        return server_->capture(false);
    }
    if (capturePopup_) return;
    const auto offer = make<UIFightPopupCapturePurchase>(enemy_.fighter->tamlingSprite);
    offer->mayBuy = [this] { return server_->connected(); };
    offer->purchased.once(this, [this] { capturePurchased(); });
    show(capturePopup_, offer);
}
// Also called by onGameTurnStart, for a purchase that had to wait. By then choosing_ is on, so the
// capture is sent right away.
void BattleMain::capturePurchased() {
    if (!choosing_) {  // the turn has ended meanwhile: capture in the next one
        purchasedCaptureWaits_ = true;
        return;
    }
    choose();
    server_->capture(true);
}
void BattleMain::nameTamling(const Ref<Tamling>& captured) {
    const auto popup = make<UIFightPopupCapture>(captured, config_.tutorial);
    popup->named.once(this, [this, captured = captured.get()](const std::string& name) {
        captured->name = name;
        server_->nameTamling(name, captured->playerTamlingID);
    });
    show(namePopup_, popup);
    // Kept until onGameEnterTamling lets go of it, when the next creature comes in.
    captureMusic_ = core::SoundManager::interruptMusic(TamlingsAssetPaths::MUSIC_BATTLE_CAPTURE, 0.2f);
}

// ---- the first fight ----------------------------------------------------------------------------

// The player uses a move in the first turn, and captures in the second.
void BattleMain::progressTutorial() {
    // Called after the turn has enabled the whole bar, so steps 1 and 2 can switch it off again
    // and leave one thing to do. From the third turn on it returns before that, and the bar stays
    // as it is.
    const int step = ++tutorialStep_;
    if (step > 2) return;
    hud_->disable();
    if (step == 1) {
        hud_->actionBar->disableForTutorial();
        UITutorialArrowManager::addArrow(UITutorialArrowManager::DOWN,
                                         {{0.5f, 1}, {hud_->actionBar->tutorialMoveX(), -90}});
    } else {
        // Has to follow hud_->disable() above, which would switch the button off again.
        hud_->captureButton->setDisabled(false);
        hud_->captureButton->startFlashing();
        UITutorialArrowManager::addArrow(UITutorialArrowManager::UP, {{0.5f, 0}, {0, 150}});
    }
    if (G::tutorialGuardNPC)
        ConversationManager::startConversation(*G::tutorialGuardNPC, step == 1 ? "attack" : "capture",
                                               {{0.5f, 0}, {-140, step == 1 ? 140.f : 230.f}});
}
void BattleMain::endTutorialStep() {
    if (!config_.tutorial) return;
    UITutorialArrowManager::removeArrow();
    ConversationManager::forceClose();
}

}  // namespace tamlings::battle
