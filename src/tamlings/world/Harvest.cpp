#include "tamlings/world/Harvest.h"
#include "core/console/Console.h"
#include "core/display/Panel.h"
#include "core/display/StageProxy.h"
#include "platform/data/json.h"
#include "platform/text/markup.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsReward.h"
#include "tamlings/remote/send.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/popups/RPGAlert.h"
#include "tamlings/ui/screens/busy.h"
#include "tamlings/world/Fights.h"
#include "tamlings/world/LootDropEntity.h"

namespace tamlings {
using namespace core::engine;
using core::Console;

namespace {

// Goes away with the search that it belongs to.
class UIWorldHarvestProgressBar : public core::Panel {
public:
    UIWorldHarvestProgressBar() {
        name = "searching";
        x = std::floor(core::StageProxy::width() / 2);
        y = std::floor(core::StageProxy::height() / 2) - 120;
        icon("UIWorldHarvestProgressBarMC", 0, 0);
        fill_ = icon("UIWorldHarvestProgressBarMCFill", 0, 0);
        fill_->x += left;
        fill_->scroll = {left, 0, 0, fill_->height()};
        fill_->clipped = true;  // from now on its height is that of the visible part
    }
    Script fill() {
        tweenFrom(this, 0.15, {.scale = 0.8f, .alpha = 0});
        co_await seconds(0.15);
        co_await tween(fill_, 1.25, {.scrollWidth = length}, {.ease = Ease::Linear});
    }

private:
    static constexpr float left = 42, length = 103;  // of the bar within its picture
    Ref<Picture> fill_;
};

}  // namespace

Harvest::Harvest(World& world, Fights& fights) : world_(world), fights_(fights) {
    world.actions["harvest"] = [this](const Ref<WorldEntity>& spot, const EntityTrigger& trigger) {
        search(readCell(trigger.actionData), spot);
    };
}

void Harvest::search(Cell at, const Ref<WorldEntity>& spot) {
    const int map = world_.zone()->mapId;
    Console::log("Attempting to harvest at " + std::to_string(at.x) + "," + std::to_string(at.y) +
                 " on map " + std::to_string(map));
    search(commandPath("/map/harvest", {map, at.x, at.y}), spot);
}
void Harvest::search(const std::string& command, const Ref<WorldEntity>& spot) {
    if (underWay()) return;
    if (TamlingsGlobals::player->allTamlingsDead()) return RPGAlert::alert("Heal up first!");
    spot_ = spot;
    command_ = command;
    // Its picture must be there at the end of the search, or there would be a gap.
    const Ref<WorldEntity> bare = spot ? emptied(*spot) : nullptr;
    if (bare && bare->sprite) bare->sprite->startLoading();
    search_ = run();
}
Script Harvest::run() {
    const auto still = world_.hold(World::Input | World::Notices);
    answer_ = {};
    const auto success = [this](const Value& data) {
        const int32_t gold = std::max(0, data["minor_currency"].toInt());
        answer_ = {true, true, data, TamlingsGlobals::player->change(Currency::Gold, gold)};
    };
    const auto failure = [this](const Value& data) { answer_ = {true, false, data}; };
    send(this, {.path = command_, .ok = success, .failed = failure});
    const auto bar = world_.parent()->add(make<UIWorldHarvestProgressBar>());  // above an open map
    const Script filling = bar->fill();
    // If there is no answer at all, the rest of the bar would be in vain.
    co_await until(
        [this, &filling] { return !filling.running() || (answer_.here && answer_.data.isNull()); });
    core::Hold waiting = busy(&world_);
    co_await until([this] { return answer_.here; });
    waiting = nullptr;
    bar->removeFromParent();
    answer_.success ? found(answer_.data) : failed(answer_.data);
}

// For the log, which everybody can open: without the key to the fight.
static std::string shown(Value data) {
    data.remove("game_id");
    return escapeHtml(toJson(data));
}
void Harvest::failed(const Value& data) {
    Console::log("Harvest failed... fight server down?");
    Console::log("Response: " + shown(data));
    const Value& alert = data["alert"];
    const auto color = uint32_t(alert["color"].toInt(0xffffff));
    RPGAlert::alert(markup(alert["text"].toText("Harvest Failed!")), float(alert["delay"].toInt(5)),
                    {.color = Color::rgb(color)});
    signalFailed.emit();
}
// Some maps have a hidden picture of the emptied spot: "empty 83/196".
Ref<WorldEntity> Harvest::emptied(const WorldEntity& spot) const {
    if (!spot.trigger) return nullptr;
    const Cell at = readCell(spot.trigger->actionData);
    return world_.zone()->getEntityByName("empty " + std::to_string(at.x) + "/" + std::to_string(at.y));
}
// Lasts until the zone is rebuilt.
void Harvest::empty(WorldEntity& spot) {
    spot.interactable = false;
    const Ref<WorldEntity> bare = emptied(spot);
    if (!bare) return;
    spot.renderable = false;
    bare->renderable = true;
}
void Harvest::found(const Value& data) {
    Console::log("Harvest response: " + shown(data));
    const Ref<WorldEntity> spot = spot_.lock();
    if (spot) empty(*spot);
    Ref<Object> gold = std::exchange(answer_.gold, nullptr);
    const PlayerReward reward(data);
    if (reward.harvest == "fight" || data.has("game_id")) return fights_.startWild(FightData(data));
    if (reward.harvest != "normal") {
        TamlingsGlobals::player->signalDoubted.emit();  // it may have given something all the same
        RPGAlert::alert("Harvest failed (unknown)!", 5, {.color = 0xffff0000});
        return signalFailed.emit();
    }
    const Point at = spot ? spot->anchor() : world_.avatar->place();
    const auto drop = [&](const Ref<LootDropEntity>& loot) { LootDropEntity::drop(world_, at, loot); };
    if (reward.minorCurrency > 0)
        drop(make<LootDropEntity>(LootDropEntity::Gold, reward.minorCurrency, std::move(gold)));
    if (reward.item) drop(make<LootDropEntity>(LootDropEntity::Item, 1, nullptr, reward.item));
}

}  // namespace tamlings
