#include "core/ui/interfaceSound.h"
#include "services.h"
#include "tamlings/ui/popups/AchievementManager.h"
#include "tamlings/ui/popups/RankUpManager.h"
#include "tamlings/ui/popups/WeeklyRewardManager.h"

namespace {

struct Notices : Program {
    explicit Notices(Sandbox& box, const DeviceServices& device = {}) : Program(box, device) {}
    static void tell(const char* messages) { core::WebCommandManager::processMessages(json(messages)); }
    // Closes every popup that comes, and tells in which order they came, by one of these words in each.
    std::string read(std::initializer_list<const char*> words, const char* button = "Okay") {
        std::string seen;
        while (core::PopupWindowManager::isOnScreen()) {
            const Ref<core::PopupWindow> top = core::PopupWindowManager::top();
            until([&] { return !top || (top->pointerChildren && top->stage()); });
            for (const char* word : words)
                if (top && top->contains(find(word))) seen += std::string(word) + " ";
            if (top) *button ? click(button) : top->forceClose();
            until([&] {
                const auto* next = core::PopupWindowManager::top();
                return next ? next != top.get() : !core::PopupWindowManager::isOnScreen();
            });
        }
        return seen;
    }
    bool quiet() {
        run(1);
        return !core::PopupWindowManager::isOnScreen();
    }
};

}  // namespace

TEST_CASE("notice: the newest rank goes to the leaderboard, once") {
    Sandbox box;
    const TestDevice device;
    device.game->who = {"g1", "Robin"};
    Notices n(box, device);
    n.services->gameService->signIn();
    device.game->heard();
    n.tell(R"([["RANK",true,{"level":9}],["RANK",true,{"level":10}]])");
    RankUpManager::checkForRankUp();
    RankUpManager::checkForRankUp();
    CHECK(device.game->heard() == "player_rank=10 ");

    n.tell(R"([["RANK",true,{"level":11}]])");
    CHECK(RankUpManager::getQueueAsArray().size() == 1);
    CHECK(device.game->heard() == "");  // whoever shows them does not tell
}

TEST_CASE("notice: quests stay away from a busy player, and pay once") {
    Sandbox box;
    Notices n(box);
    int closed = 0;
    AchievementManager::signalPopupsClosed.add(&n.stage, [&] { ++closed; });
    const int before = n.platinum();
    n.tell(R"([["ACHIEVEMENTS",true,[{"name":"One","reward_type":"valor","reward_count":5}]]])");
    AchievementManager::checkAchievements();
    n.tell(R"([["ACHIEVEMENTS",true,[{"name":"Two"},{"name":"Three"}]],["ACHIEVEMENTS",true,"?"],
               ["ACHIEVEMENTS",false,[{"name":"Four"}]]])");
    CHECK(n.quiet());
    AchievementManager::suppress = false;
    CHECK(n.quiet());
    AchievementManager::checkAchievements();
    CHECK(closed == 0);
    CHECK(n.read({"One", "Two", "Three", "Four"}) == "One Two Three ");
    AchievementManager::checkAchievements();
    CHECK(n.quiet());
    CHECK(closed == 1);
    CHECK(n.platinum() == before + 5);
    n.tell(R"([["ACHIEVEMENTS",true,[{"name":"Five"}]]])");  // now they come at once
    CHECK(n.read({"Five"}) == "Five ");
}

TEST_CASE("notice: rewards of weeks before those of days") {
    Sandbox box;
    Notices n(box);
    const int gold = G::player->balance(Currency::Gold);
    n.tell(R"([["DAILY_REWARD",true,{"reward":{"type":"gold","count":1,"name":"Coin"}}],
               ["WEEKLY_REWARD",true,{"reward":{"type":"gold","count":10,"name":"Purse"}}],
               ["WEEKLY_REWARD",true,{}],
               ["VALOR_STREAK_REWARD",true,{"reward":{"type":"relic","count":100,"name":"Sword"}}]])");
    CHECK(G::player->weeklyStats.valorWins == 3);
    n.tell(R"([["VALOR_STREAK_REWARD",true,{"reward":{"type":"gems","count":5,"name":"Stone"},
                                            "weekly":{"valor":{"wins":4}}}]])");
    CHECK(G::player->weeklyStats.valorWins == 4);
    CHECK(n.quiet());
    WeeklyRewardManager::checkRewards();
    WeeklyRewardManager::checkRewards();
    CHECK(G::player->balance(Currency::Gold) == gold + 11);
    CHECK(G::player->balance(Currency::Gems) == 43);
    CHECK(n.read({"Coin", "Purse", "Sword", "Stone"}, "") == "Purse Sword Stone Coin ");
}

TEST_CASE("notice: sounds come from the edition that is played now") {
    Sandbox box;
    Notices n(box);
    std::string heard;
    core::interfaceSoundPlayer = [&](const std::string& url, int) { heard += url + " "; };
    AchievementManager::suppress = false;
    core::GameGlobals::cdnURL = "https://127.0.0.1:1";
    n.tell(R"([["ACHIEVEMENTS",true,[{"name":"One"}]]])");
    n.until([&] { return heard.find("achievement.mp3") != heard.npos; });
    CHECK(heard.find(box.url) == heard.npos);
    core::interfaceSoundPlayer = nullptr;
}
