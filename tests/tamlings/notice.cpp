/*
 * Feeds server messages straight into the running game and checks which popups follow, in what
 * order, and what they report or play. Messages go in through tell and end up as popups, which
 * read closes one after another while noting the words it recognizes. As long as a hold from
 * NoticeQueue exists, the popups wait, and quiet confirms that none has come up.
 */
#include "core/ui/interfaceSound.h"
#include "services.h"
#include "tamlings/ui/ask.h"

namespace {

struct Notices : Program {
    explicit Notices(Sandbox& box, const DeviceServices& device = {}) : Program(box, device) {}
    static void tell(const char* messages) { core::WebCommandManager::processMessages(json(messages)); }
    // Closes each popup, and returns their order. Each contains one of these words.
    std::string read(std::initializer_list<const char*> words, const char* button = "Okay") {
        std::string seen;
        run(0.1);
        while (core::PopupWindowManager::isOnScreen()) {
            const Ref<core::PopupWindow> top = core::PopupWindowManager::top();
            // A popup that is still opening does not take clicks yet. The Ref keeps it alive in
            // the meantime, and the test for null covers a screen whose popup is gone.
            until([&] { return !top || (top->pointerChildren && top->stage()); });
            for (const char* word : words)
                if (top && top->contains(find(word))) seen += std::string(word) + " ";
            if (top) *button ? click(button) : top->forceClose();
            // Without this wait the loop could meet the popup it has just closed and note its
            // words twice.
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

TEST_CASE("notice: the latest rank is sent to the leaderboard once") {
    Sandbox box;
    const TestDevice device;
    device.game->who = {"g1", "Robin"};
    Notices n(box, device);
    n.services->gameService->signIn();
    // Reading also empties the record, so whatever signing in has sent does not count below.
    device.game->heard();
    n.tell(R"([["RANK",true,{"level":9}],["RANK",true,{"level":10}]])");
    CHECK(n.read({"9", "10"}) == "9 10 ");
    CHECK(device.game->heard() == "player_rank=10 ");

    n.tell(R"([["RANK",true,{"level":11}]])");
    // Takes the notice out of the queue before it can be shown, so rank 11 is stored but reaches
    // neither the screen nor the leaderboard.
    CHECK(NoticeQueue::take(NoticeQueue::Rank).size() == 1);
    CHECK(n.quiet());
    CHECK(device.game->heard() == "");  // only shown ranks are reported
}

TEST_CASE("notice: all news is shown in order when the player is free to read") {
    Sandbox box;
    Notices n(box);
    core::Hold fight = NoticeQueue::hold(), scene = NoticeQueue::hold();
    const int gold = G::player->balance(Currency::Gold), platinum = n.platinum();
    n.tell(R"([["DAILY_REWARD",true,{"reward":{"type":"gold","count":1,"name":"Coin"}}],
               ["WEEKLY_REWARD",true,{"reward":{"type":"gold","count":10,"name":"Purse"}}],
               ["WEEKLY_REWARD",true,{}],
               ["ACHIEVEMENTS",true,[{"name":"One","reward_type":"valor","reward_count":5},{"name":"Two"}]],
               ["ACHIEVEMENTS",true,"?"],["ACHIEVEMENTS",false,[{"name":"Three"}]],
               ["VALOR_STREAK_REWARD",true,{"reward":{"type":"relic","count":100,"name":"Sword"}}],
               ["RANK",true,{"level":9,"valor":5,"reason":"Well done"}],["RANK",false,{"level":99}]])");
    CHECK(G::player->weeklyStats.valorWins == 3);
    n.tell(R"([["VALOR_STREAK_REWARD",true,{"reward":{"type":"gems","count":5,"name":"Stone"},
                                            "weekly":{"valor":{"wins":4}}}]])");
    // The statistics change as soon as the message comes, though its popup is still held back.
    CHECK(G::player->weeklyStats.valorWins == 4);
    CHECK(n.quiet());
    fight = nullptr;
    CHECK(n.quiet());
    scene = nullptr;
    // No time passes between the two assignments, so the queue must not use the gap to open a
    // popup.
    fight = NoticeQueue::hold();  // another scene follows
    CHECK(n.quiet());
    CHECK(n.platinum() == platinum + 5);  // a quest's reward comes as a surprise
    fight = nullptr;
    n.run(0.1);
    n.tell(R"([["ACHIEVEMENTS",true,[{"name":"Four"}]]])");  // must not cover what the player is reading
    // The order is not that of arrival: the rank comes first and the daily coin after the other
    // rewards. "Four" follows the whole batch, since it came when reading had begun, and "Three"
    // is missing because its message had the flag false. The empty button makes read close popups
    // by force.
    CHECK(n.read({"Well done", "One", "Two", "Three", "Four", "Coin", "Purse", "Sword", "Stone"}, "") ==
          "Well done One Two Purse Sword Stone Coin Four ");
    CHECK(n.platinum() == platinum + 10);
    // One from the daily coin and ten from the weekly purse.
    CHECK(G::player->balance(Currency::Gold) == gold + 11);
    CHECK(G::player->balance(Currency::Gems) == 43);

    notice("Read me first.");
    n.tell(R"([["ACHIEVEMENTS",true,[{"name":"Five"}]]])");
    CHECK(n.read({"Read me first.", "Five"}) == "Read me first. Five ");
}

TEST_CASE("notice: sounds follow the edition") {
    Sandbox box;
    Notices n(box);
    std::string heard;
    core::interfaceSoundPlayer = [&](const std::string& url, int) { heard += url + " "; };
    core::GameGlobals::cdnURL = "https://127.0.0.1:1";
    n.tell(R"([["ACHIEVEMENTS",true,[{"name":"One"}]]])");
    n.until([&] { return heard.find("achievement.mp3") != heard.npos; });
    CHECK(heard.find(box.url) == heard.npos);
    // The function refers to the local string heard, so it must be gone before the test ends.
    core::interfaceSoundPlayer = nullptr;
}
