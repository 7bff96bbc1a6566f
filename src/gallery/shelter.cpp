// A whole screen built from the kit: a shelter whose creatures look for a home. It loads, pages and filters
// them, sells one, and copes with every answer of the server.
#include "core/ui/popups/PopupWindowManager.h"
#include "gallery/gallery.h"
#include "platform/text/letters.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/send.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/creatures/TamlingCard.h"
#include "tamlings/ui/creatures/UIPartyFilterPanel.h"
#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/screens/RosterPages.h"
#include "tamlings/ui/shop/UIShopCurrency.h"

namespace gallery {
using namespace tamlings;

// Everything received is gathered in all_, and the grid only ever gets the part that passes the
// current filter. Opening, paging and a change of filter all ask the server and end in take, which
// adds what is new and calls show. Adopting removes a record and calls show as well. Whatever
// changes all_ must do the same, or the grid keeps its old contents.
class Shelter : public core::PopupWindow {
public:
    Shelter() {
        frame("ButtonBGDarkGreen", -368, -214, 150, 60);
        text("Shelter", -293, -195, 20, White);
        // The title plate and this panel are put in before the large frame, which overlaps both
        // and so covers their edges: the plate reaches down to -154 where the frame starts at
        // -175, and the panel starts at 190 where the frame ends at 197.
        filters_ = put(make<UIPartyFilterPanel>(), -350, 190);
        frame("ButtonBGDarkLightBlue3Corner", -368, -175, 735, 372);
        frame("ContentBGDark", -356, -122, 711, 306);
        put(make<UIShopCurrency>(Currency::Gold), 170, -163);
        text("Who comes home with you?", -340, -148, 16, Cream, Align::Left);
        put(make<UICloseButton>(), 360, -166)->on(Click, this, [this] { close(); });

        // Four by three cells make 12 a page, the same number that the server sends for one page.
        grid_ = put(make<PagedView<TamlingCard>>(4, 3, 176, 84), -345, -108);
        grid_->showsEmpty = grid_->mayHaveMore = true;
        grid_->addArrows(grid_->put(make<UINavigationButton>(UINavigationButton::PREV_ITEM), 313, 256),
                         grid_->put(make<UINavigationButton>(UINavigationButton::NEXT_ITEM), 351, 256));
        // The cells stay and their creatures change with page and filter, so the creature is
        // looked up at the click and not captured here.
        for (auto& card : grid_->cells)
            card->on(Click, this, [this, c = card.get()] { adopt(c->tamling()); });

        grid_->signalLoadPage.add(this, [this](int page) { load(page); });
        // The order counts. The grid goes back to the first page, because the old page number may
        // not exist under the new filter. Then the request leaves, and show already presents the
        // matching creatures at hand while the answer is on its way.
        filters_->signalFilter.add(this, [this] {
            grid_->goTo(0);
            load(0);
            show();
        });
    }

private:
    // The question in adopt spells this number out in its text, so the two have to be changed
    // together.
    static constexpr int price = 200;

    void onEnter() override {
        PopupWindow::onEnter();
        ask(this, "/shelter/open",
            {.lock = grid_.get(),
             .fills = true,
             .failText = "The shelter is closed.",
             .ok = [this](const Value& data) { take(data["page"]); }});
    }
    void load(int page) {
        pages_.load(this, filters_->selected(), page, [this](const Value& list) { take(list); });
    }
    // The same creature can arrive more than once, for example under two filters, so ids already
    // present are skipped and the record held first stays. If creatures 1 to 12 are sent again,
    // nothing is added.
    void take(const Value& list) {
        for (const Value& data : list.items())
            if (!findRecord(all_, &Tamling::playerTamlingID, data["p"].toInt()))
                all_.push_back(make<Tamling>(data));
        show();
    }
    void show() { grid_->show(filtered(all_, filters_->selected())); }

    // Four steps, each begun only by the success of the one before: enough Gold, the player's yes,
    // the server's consent, then the payment. A refusal at any point leaves balance and list as
    // they were. The handlers hold who by Ref, so the record lives on even after it has left all_.
    void adopt(const Ref<Tamling>& who) {
        const std::string name = who->name;
        spend(Currency::Gold, price, "You do not have enough Gold for " + name + ".", [this, who, name] {
            question(this, "Will you take " + name + " home for 200 Gold?", "Adopt", [this, who, name] {
                ask(this, commandPath("/shelter/adopt", {who->playerTamlingID}), {.ok = [this, who, name] {
                        TamlingsGlobals::player->change(Currency::Gold, -price);
                        std::erase(all_, who);
                        show();
                        notice(name + " is yours!", "Welcome");
                    }});
            });
        });
    }

    Ref<UIPartyFilterPanel> filters_;
    Ref<PagedView<TamlingCard>> grid_;
    RosterPages pages_{.command = "/shelter/page"};
    // Creatures in the order of their arrival, one for each playerTamlingID, whatever filter was
    // set when they came.
    std::vector<Ref<Tamling>> all_;
};

// ---- the page, and a stand-in for the server ----------------------------------------------------------

namespace {

// Answers leads to ok. The other two both lead to failed: Refuses with a message for the player,
// Silent with an empty value.
enum Mood { Answers, Refuses, Silent };

// Makes the same creature for the same i each time. For i = 13: id 14, Narlet again because 13 %
// 12 = 1, level 3 + 91 % 20 = 14, health 80 - 7 * 3 = 59 of 93. Health never exceeds its maximum,
// which is at least 80.
Value creature(int i) {
    struct Kind {
        const char* name;
        int element;
    };
    static constexpr Kind kinds[] = {{"Cinderam", 2}, {"Narlet", 1},   {"Mossnout", 3}, {"Breezle", 4},
                                     {"Grubble", 5},  {"Fizzlet", 6},  {"Kitanta", 4},  {"Nimbelle", 10},
                                     {"Lumbug", 6},   {"Acornick", 3}, {"Wadelet", 1},  {"Coaldillo", 14}};
    const Kind& kind = kinds[i % 12];
    const std::string file = "/game/assets/tamlings/" + lowerCase(kind.name) + "_avatar.png";
    return Value::object({{"p", i + 1},
                          {"name", kind.name},
                          {"element", kind.element},
                          {"level", 3 + i * 7 % 20},
                          {"max_health", 80 + i},
                          {"current_health", 80 - 7 * (i % 5)},
                          {"sprite_avatar", file}});
}
Value answer(const std::string& path) {  // 30 creatures, 12 a page, for any filter
    // The number follows the six characters of "/page/"; a path without them, such as the opening
    // command, gets page 0. Page 2 holds creatures 24 to 29, and from page 3 on the list is empty.
    const size_t at = path.find("/page/");
    const int page = at == path.npos ? 0 : std::atoi(path.c_str() + at + 6);
    Value list = Value::list();
    for (int i = 12 * page; i < std::min(30, 12 * page + 12); ++i) list.add(creature(i));
    return Value::object({{"page", list}});
}

struct Server : Container {
    TamlingsGlobals globals;
    Mood mood = Answers;
    Server() {
        // Enough for two adoptions at 200. The 100 left over then lead to the message about too
        // little Gold.
        TamlingsGlobals::player->setBalance(Currency::Gold, 500);
        carryCommands([this](Object* owner, const Command& command) {
            // The mood is copied when the command arrives, so a switch during the 0.6 seconds
            // affects only later commands.
            after(owner, 0.6, [command, mood = mood] {
                const Value refusal = mood == Refuses ? Value::object({{"msg", "Not today."}}) : Value();
                if (mood == Answers && command.ok) command.ok(answer(command.path));
                if (mood != Answers && command.failed) command.failed(refusal);
            });
        });
    }
    // The carrier set in the constructor uses this object, so it must be gone before the object
    // is.
    ~Server() override { carryCommands(nullptr); }
};

}  // namespace

void screens(Container& page) {
    const auto server = page.add(make<Server>());
    const auto all = page.add(make<core::Panel>());
    float x = 0;
    const auto button = [&](const char* label, Fn<void()> run) {
        all->put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_BLUE, 170, 40, label), x, 0)
            ->on(Click, &page, [run] { run(); });
        x += 180;
    };
    button("Open the shelter", [] { core::PopupWindowManager::addPopups(make<Shelter>()); });
    const auto words = gallery::caption(page, 0, 60, "The server answers");
    const auto mood = [&](const char* label, Mood answer) {
        // The label serves twice, on the button and as the end of the sentence: "refuses" gives
        // "The server refuses". Server and words are bare pointers here, kept alive by the page.
        button(label, [server = server.get(), words = words.get(), label, answer] {
            server->mood = answer;
            words->text = std::string("The server ") + label;
        });
    };
    mood("answers", Answers);
    mood("refuses", Refuses);
    mood("is silent", Silent);
}

}  // namespace gallery
