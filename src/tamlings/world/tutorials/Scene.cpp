#include "tamlings/world/tutorials/Scene.h"
#include <algorithm>
#include "core/ui/popups/PopupWindowManager.h"
#include "platform/text/markup.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/ask.h"
#include "tamlings/ui/popups/Confirmation.h"

namespace tamlings {
using namespace core::engine;
using core::PopupWindowManager;
using G = TamlingsGlobals;

Wait<> Scene::shown(const Ref<core::PopupWindow>& popup) {
    return {[popup](Object* owner, Fn<void()> go) { PopupWindowManager::addPopups({popup}, owner, go); }};
}

Wait<> Scene::said(const std::string& topic, const StagePlace& place) {
    return said(*G::tutorialGuardNPC, topic, place);
}
Wait<> Scene::said(const TamlingsNPC& who, const std::string& topic, const StagePlace& place) {
    return {[who, topic, place](Object* owner, Fn<void()> go) {
        ConversationManager::signalClosed.once(owner, go);
        ConversationManager::startConversation(who, topic, place);
    }};
}

namespace {
void insist(Object* owner, const std::string& command, const std::string& failText, bool old,
            const Fn<void(Value)>& go) {
    const auto again = [=](const Value& data) {
        const std::string why = data["msg"].toText();
        PopupWindowManager::addPopups(make<Confirmation>(
            why.empty() ? Markup{failText, {}} : markup(why), owner,
            Confirmation::Choice{.title = "Error",
                                 .confirm = "Try Again",
                                 .confirmed = [=] { insist(owner, command, failText, old, go); },
                                 .cross = false}));
    };
    ask(owner, {.path = command, .ok = [go](const Value& data) { go(data); }, .failed = again, .old = old});
}
}  // namespace

Wait<Value> Scene::answered(const std::string& command, const std::string& failText, bool old) {
    return {[=](Object* owner, Fn<void(Value)> go) { insist(owner, command, failText, old, go); }};
}

// ---- the guard

Script Scene::guardComes(Cell from, const Way& way, Direction faces) {
    const bool brindle = G::game == G::GAME_BRINDLE;
    const std::string sheets = "/game/assets/avatars/sprites/male/";
    guard_ = make<AvatarEntity>();
    guard_->init({.gender = "male",
                  .skinColor = brindle ? 0xfff0ceaf : 0xffc67b47,
                  .outfitPath = sheets + (brindle ? "body/forest_gaurd.png" : "body/rainforest_gaurd.png"),
                  .headPath = sheets + (brindle ? "hair/forest_gaurd.png" : "hair/rain_forest_gaurd.png")});
    guard_->curTravelSpeed = AvatarEntity::BASE_TRAVEL_SPEED * 0.95f;
    guard_->pace = 1 / 1.05f;
    guard_->put(middle(from));
    world_.zone()->additionalRenderItems.push_back(guard_);
    guard_->travelPath(way);
    co_await until([this] { return !guard_->walking(); });
    guard_->face(faces);
}
Script Scene::guardGoes(const Way& way) {
    guard_->curTravelSpeed = AvatarEntity::BASE_TRAVEL_SPEED * 1.25f;
    guard_->pace = 1 / 0.75f;
    guard_->travelPath(way);
    co_await until([this] { return !guard_->walking(); });
    std::erase(world_.zone()->additionalRenderItems, guard_);
    guard_ = nullptr;
}

}  // namespace tamlings
