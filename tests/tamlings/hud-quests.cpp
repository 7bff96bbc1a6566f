/*
 * Feeds PLAYER_QUEST_LINE messages to the client as the server would, then reads the quest line
 * back as icon names with their heights. Each message is judged against the icons the one before
 * it left, so the steps of the test depend on their order. The last part opens a quest by clicking
 * its icon and checks that its "New Quest" sign goes.
 */
#include "core/remote/WebCommandManager.h"
#include "tamlings/ui/world/UIWorldQuestLine.h"
#include "world.h"

namespace {

struct Quests : InWorld {
    explicit Quests(Sandbox& box) : InWorld(box) { run(2); }
    void tell(const char* line) {
        core::WebCommandManager::processMessages(
            parseJson(R"([["PLAYER_QUEST_LINE", true, )" + std::string(line) + "]]").value);
        until([this] { return !icons().empty(); }, 1);
        // From the second message on, icons of the earlier one already satisfy the wait above, so
        // this run is what gives the line time to drop, add and move them.
        run(1.5);
    }
    std::vector<UIWorldQuestIcon*> icons() {
        std::vector<UIWorldQuestIcon*> found;
        for (auto& part : dynamic_cast<Container*>(find("quest line"))->children())
            if (auto* icon = dynamic_cast<UIWorldQuestIcon*>(part.get())) found.push_back(icon);
        return found;
    }
    std::string heights() {
        std::string all;
        for (auto* icon : icons())
            all += icon->achievement().name + " " + std::to_string(int(icon->y)) + "  ";
        return all;
    }
};

}  // namespace

TEST_CASE("hud: the quest line follows the server, and opens its quests") {
    Sandbox box;
    Quests d(box);
    CHECK(!d.icons().empty());
    d.shot("quest-line");

    d.tell(R"({"story": {"aid": 1, "name": "Story"}, "special": {"aid": 2, "name": "Fair"}})");
    CHECK(d.heights() == "Story 32  Fair 98  ");
    d.tell(R"({"creature": {"aid": 3, "name": "Friend"}, "story": {"aid": 1, "name": "Story"}})");
    CHECK(d.heights() == "Story 32  Friend 98  ");  // later quests are further down; special ones end, too
    CHECK(d.shows("New Quest"));
    d.shot("quest-new");

    d.tell(R"({"creature": {"aid": 3, "name": "Friend"}})");
    CHECK(d.heights() == "Friend 32  ");
    // Taken from the icon itself, because Friend has just moved up from 98 to 32.
    const Point at = d.icons()[0]->toStage({0, 0});
    d.click(at);
    REQUIRE(d.until([] { return core::PopupWindowManager::isOnScreen(); }));
    d.run(1);
    CHECK(!d.shows("New Quest"));
    CHECK(d.shows("Friend"));
    d.shot("quest-open");
}
