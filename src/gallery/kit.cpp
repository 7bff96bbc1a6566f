// The parts of a screen at work: a market with tabs, goods, prices, a number to set, and its best customers.
#include "core/ui/popups/PopupWindowManager.h"
#include "core/utils/Countdown.h"
#include "core/utils/format.h"
#include "gallery/gallery.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/buttons/OneOf.h"
#include "tamlings/ui/buttons/PurchaseButton.h"
#include "tamlings/ui/buttons/Stepper.h"
#include "tamlings/ui/creatures/ItemTile.h"
#include "tamlings/ui/creatures/PersonRow.h"
#include "tamlings/ui/screens/Badge.h"
#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/screens/ScreenWindow.h"
#include "tamlings/ui/screens/busy.h"
#include "tamlings/ui/screens/pressTwice.h"
#include "tamlings/ui/shop/UIShopCurrency.h"
#include "tamlings/ui/tooltip/TooltipManager.h"
#include "tamlings/ui/tooltip/hoverCard.h"

namespace gallery {
using namespace tamlings;

namespace {

// Equality compares the text members as pointers, not letter by letter. Copies of one table entry
// are equal because they share the same literals.
struct Goods {
    const char *name = "", *text = "", *picture = "";
    int price = 0, level = 0;
    bool operator==(const Goods&) const = default;
};
// Only two entries ask for a level, 10 and 5, which fall on either side of the limit of 6 that a
// stall checks.
constexpr Goods potions[] = {{"Berry Tonic", "Heals 20 health", "potion_health_1", 120},
                             {"Swift Leaf", "Speed for one fight", "potion_speed", 240},
                             {"Strong Tonic", "Heals 60 health", "potion_health_2", 300, 10},
                             {"Antidote", "Ends a poison", "potion_antidote", 90},
                             {"Iron Brew", "Defense for one fight", "potion_defence", 300, 5}},
                food[] = {{"Red Apple", "Heals 5 health", "food_apple", 15},
                          {"Honey Cake", "Heals the whole team", "food_cake", 1450}};

// A button that shows one record. init only stores the record, and look writes it to the parts of
// the face, so a new record becomes visible with the next look.
struct Stall : core::UIBitmapButton {
    Goods goods;
    Ref<core::Text> name, about;
    Ref<ItemTile> sprite;
    Ref<ShopPanelItemMinLevel> level;
    Ref<PurchaseButton> price;
    Stall() : UIBitmapButton("ButtonBGLightBlue", 215, 74) {
        chosenPicture = stretched("ButtonBGYellow", 215, 74);
        sprite = face->put(make<ItemTile>(), 6, 4);
        level = face->put(make<ShopPanelItemMinLevel>(), 203, -5);
        name = face->plain("", 74, 19, 15);
        about = face->plain("", 74, 40, 12, Steel);
        price = face->put(make<PurchaseButton>(Currency::Gold), 122, 58);
        // Given as a function because the record arrives after construction and can change. Strong
        // Tonic yields "Needs level 10", while Iron Brew, at level 5, gives no reason.
        TooltipManager::offWhile(*price, [this]() -> std::string {
            return goods.level > 6 ? "Needs level " + std::to_string(goods.level) : "";
        });
    }
    void init(const Goods& record) { goods = record; }
    void look(State state) override {
        name->text = goods.name;
        about->text = goods.text;
        sprite->path = "/game/assets/items/" + std::string(goods.picture) + ".png";
        price->price = goods.price;
        level->level = goods.level;
        UIBitmapButton::look(state);
    }
};

class Market : public ScreenWindow {
public:
    Market() : ScreenWindow("Market Day", 735, 560) {
        put(make<UIShopCurrency>(Currency::Gold), 572, 51);
        text([this] { return "Closes in " + core::formatTime(closes_.left()); }, 552, 66, 14, Pale,
             Align::Right);
        inset(9, 135, 470, 412);

        std::vector<Ref<UILabelButtonNew>> tabs;
        for (const char* name : {"Potions", "Food"}) {
            // Taken from the count before the tab is added, so the tabs stand at 16 and 166.
            const float x = 16 + 150 * float(tabs.size());
            tabs.push_back(
                put(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 140, 35, name), x, 92));
            tabs.back()->chosenPicture = stretched("ButtonBGLightBlue", 140, 35);
        }
        tabs[1]->face->put(make<Badge>([] { return "!"; }), 136, 4);
        // Passes on the position of the chosen tab, which open reads as 0 for potions and anything
        // else for food. The order of the names above must match.
        make<OneOf>(tabs)->signalChosen.add(this, [this](int which) { open(which); });

        // Four stalls fit on a page, so the five potions need a second one and the two foods do
        // not.
        stalls_ = put(make<PagedView<Stall>>(2, 2, 228, 116), 22, 152);
        stalls_->addArrows(put(make<UINavigationButton>(UINavigationButton::PREV_ITEM), 22, 510),
                           put(make<UINavigationButton>(UINavigationButton::NEXT_ITEM), 440, 510));
        // The view reports the press and the market does the selecting, which total relies on when
        // it asks for the selected goods.
        stalls_->signalChosen.add(this, [this](const Goods& goods) { stalls_->select(goods); });

        amount_ = put(make<Stepper>(1, 99), 214, 388);
        // The function reads both the stepper and the stalls, so it has to come after the two are
        // made.
        text([this] { return "Total: " + core::formatNumber(total()); }, 300, 432, 17, White, Align::Left);
        hang(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 200, 54, "Buy", 22), 267, 550)
            ->on(Click, this, [this] { buy(); });

        auto customers = put(make<PagedView<PersonRow>>(1, 6, 0, 70), 482, 128);
        customers->show({{"Tobin", "17 Baskets", "/game/assets/avatars/faces/male/curls_F0CEAF.png", 1},
                         {"Mira", "14 Baskets", "/game/assets/avatars/faces/female/buns_7F5027.png", 2},
                         {"Kim", "12 Baskets", "/game/assets/avatars/faces/male/bob_F0CEAF.png", 3},
                         {"Bartholomew Featherstonehaugh", "9 Baskets", "", 4}});
        // A bare pointer, because a Ref to the view inside its own signal would make it hold
        // itself.
        customers->signalChosen.add(
            this, [customers = customers.get()](const Person& who) { customers->select(who); });
        // Last, because it fills the stalls made above.
        open(0);
    }

private:
    void open(int kind) {
        waiting_ = busy(stalls_.get());  // as if the goods were still loading
        after(this, 1.5, [this, kind] {
            // Letting go of the hold ends the busy state, just before the goods appear.
            waiting_ = nullptr;
            stalls_->showFromStart(kind ? std::vector(std::begin(food), std::end(food))
                                        : std::vector(std::begin(potions), std::end(potions)));
        });
    }
    int total() const { return amount_->value() * stalls_->selected().price; }
    void buy() {
        // The stepper starts from 1, so a total of zero comes from a price of 0, the default in
        // Goods.
        if (!total()) return (void)notice("Choose something first.", "Market Day");
        // The balance changes only in the function handed to spend. From 2480 Gold one Honey Cake
        // leaves 1030, while two would cost 2900, which is too much.
        spend(Currency::Gold, total(), "You do not have enough Gold.", [this] {
            TamlingsGlobals::player->change(Currency::Gold, -total());
            flash(*stalls_);
        });
    }
    const core::Countdown closes_{4 * 60};
    Ref<PagedView<Stall>> stalls_;
    Ref<Stepper> amount_;
    core::Hold waiting_;
};

}  // namespace

void kit(Container& page) {
    struct Game : Container {
        TamlingsGlobals globals;
    };
    // Added before the next line uses the player, and kept by the page for as long as it is open.
    page.add(make<Game>());
    TamlingsGlobals::player->setBalance(Currency::Gold, 2480);
    const auto all = page.add(make<core::Panel>());
    // Each click makes a new Market, so the amount, the choice and the countdown start over.
    all->put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_BLUE, 170, 40, "Open the market"), 0, 0)
        ->on(Click, &page, [] { core::PopupWindowManager::addPopups(make<Market>()); });

    const auto tile =
        all->put(make<UILabelButtonNew>(UILabelButtonNew::BLUE, 170, 40, "A card opens"), 200, 0);
    // The card hangs from the middle of the 170 wide button, 4 below its 40 height. Its frame runs
    // from -90 to 90 to be centred on that point.
    hoverCard(*tile, {85, 44}, [] {
        auto card = make<core::Panel>();
        card->frame("ButtonBGDarkLightBlue", -90, 0, 180, 110);
        card->text("Mira", 0, 24, 20, White);
        card->put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 150, 36, "Visit House"), -75, 54)
            ->on(Click, card.get(), [] { notice("Nobody is at home.", "Mira"); });
        return card;
    });
}

}  // namespace gallery
