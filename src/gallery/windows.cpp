// Windows and buttons, and two whole screens: what they cost to write and to draw.
#include "core/console/ConsoleWindow.h"
#include "core/console/Stats.h"
#include "core/input/QFKeyboard.h"
#include "core/managers/AssetRetriever.h"
#include "core/ui/buttons/UITextButton.h"
#include "core/display/StageProxy.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "core/utils/format.h"
#include "gallery/gallery.h"

namespace gallery {
using namespace core;

namespace {

Ref<UIBitmapButton> button(Panel& to, const char* frame, float x, float y, float w, float h,
                           std::string label, float size) {
    auto b = to.put(make<UIBitmapButton>(frame, int(w), int(h)), x, y);
    b->face->text(std::move(label), w / 2, h / 2 - 2, size, White);
    return b;
}

struct Notice : PopupWindow {
    Notice(std::string title, std::string message) {
        frame("ButtonBGDarkGreen", -162, -86, 170, 60);
        text(title, -77, -67, 18, White);
        frame("ButtonBGDarkLightBlue3Corner", -166, -50, 332, 140);
        frame("ContentBGDark3Corner", -159, -42, 318, 74);
        paragraph(message, 0, -6, 290, 15);
        button(*this, "ButtonBGLightGreen", -60, 42, 120, 36, "Okay", 16)->on(Click, this, [this] {
            close();
        });
    }
};

struct NewAbility : PopupWindow {
    bool learns = false;
    NewAbility() {
        frame("ButtonBGDarkLightBlue3Corner", -280, -195, 262, 80);
        text("New ability!", -149, -171, 28, Gold);
        frame("ButtonBGDarkLightBlue3Corner", -280, -153, 560, 306);
        frame("ContentBGDark", -264, -135, 528, 196);
        frame("ContentBGLight", -254, -125, 176, 176);
        icon("DefaultTamlingBack", -167, 43, Foot, 0.74f);
        text("Cinderam wants to learn", 92, -103, 18);
        text("Ember Dance", 16, -69, 26, 0xffffb45a, Align::Left);
        text("It will forget Spark Kick.", 92, -34, 15, Pale);
        text("You can change this in the dojo.", 92, -14, 12, Pale);
        frame("ContentBGDarker", 20, 7, 146, 34);
        icon("IconCurrencyGold", 42, 24);
        text("250", 108, 24, 20, Gold);
        button(*this, "ButtonBGRed", -220, 77, 200, 56, "Not now", 26)->on(Click, this, [this] { close(); });
        button(*this, "ButtonBGLightGreen", 20, 77, 200, 56, "Learn it!", 26)->on(Click, this, [this] {
            learns = true;
            close();
        });
        put(make<UIBitmapButton>(picture("closeButtonLarge")), 248, -161)->on(Click, this, [this] {
            close();
        });
    }
    void onClosed() override {
        if (learns)
            PopupWindowManager::addPopups(make<Notice>("Well done!", "Cinderam has learned Ember Dance."));
        PopupWindow::onClosed();
    }
};

void remote(Panel& to, std::string path, float x, float y, RemotePicture::Fit fit = {}) {
    to.put(make<RemotePicture>(std::move(fit)), x, y)->load("/game/assets/" + path + ".png");
}

struct Screen : PopupWindow {  // laid out from its upper left corner
    const Ref<Panel> all;
    Screen(std::string title, float width, float height) : all(put(make<Panel>(), -368, -height / 2)) {
        all->frame("ButtonBGDarkGreen", 0, 0, width, 60);
        all->text(std::move(title), width / 2, 19, 20, White);
    }
    void closeCross(float x, float y) {
        auto b = all->put(make<UIBitmapButton>(picture("closeButtonLarge")), x - 20, y - 20);
        b->on(Click, this, [this] { close(); });
    }
};

struct Shop : Screen {
    Shop() : Screen("Item Shop", 150, 568) {
        all->frame("ButtonBGDarkLightBlue3Corner", 0, 39, 735, 530);
        const std::pair<const char*, int> purse[] = {{"Gold", 12480}, {"Platinum", 365}, {"TamlingGems", 18}};
        float x = 310;
        for (auto& [name, amount] : purse) {
            all->frame("ShopCurrencyBG", x + 18, 50, 104, 30);
            all->icon("IconCurrency" + std::string(name), x, 50, Corner, 0.9f);
            all->text(formatNumber(amount), x + 32, 65, 12, White, Align::Left);
            all->icon("WorldPlusGreenUp", x + 96, 54, Corner);
            x += 131;
        }
        all->frame("ButtonBGLightBlue", 16, 92, 200, 31);
        all->icon("ShopCategorySelectedArrow", 103, 120, Corner);
        all->text("Buy Items", 116, 105, 16, White);
        button(*all, "ShopCategoryUnselectedBG", 226, 90, 200, 35, "Sell Items", 16);
        button(*all, "ShopCategoryUnselectedBG", 436, 90, 200, 35, "Magic", 16);
        all->frame("ContentBGDark", 9, 134, 717, 414);
        struct Goods {
            const char *name, *text, *picture;
            int price;
            bool special = false;
        };
        const Goods goods[] = {{"Berry Tonic", "Heals 20 health", "potion_health_1", 120},
                               {"Swift Leaf", "Speed for one fight", "potion_speed", 240},
                               {"Star Charm", "Only this week!", "relic_medal", 90, true},
                               {"Fire Scroll", "Burns one enemy", "magic_scroll_fire", 300},
                               {"Antidote", "Ends a poison", "potion_antidote", 300},
                               {"Smoke Bomb", "Ends a fight", "magic_bomb", 450},
                               {"Lucky Egg", "Two in one pack", "item_egg", 60, true},
                               {"Honey Cake", "Heals the team", "food_cake", 999},
                               {"Wind Bell", "Clears the mind", "item_bell", 180}};
        for (int i = 0; i < 9; ++i) {
            const Goods& g = goods[i];
            auto cell = all->put(make<Panel>(), 14 + 246 * float(i % 3), 142 + 134 * float(i / 3));
            cell->frame(g.special ? "ShopSpecialBGItem" : "ButtonBGLightBlue", 0, 0, 215, 74);
            cell->frame(g.special ? "ContentBGGold" : "ContentBGDarker", 6, 4, 60, 63);
            remote(*cell, "items/" + std::string(g.picture), 36, 35);
            cell->plain(g.name, 74, 17, 15, g.special ? Brown : Slate);
            cell->plain(g.text, 74, 38, 12, g.special ? Tan : Steel);
            auto buy = button(*cell, "ButtonBGLightGreen", 122, 64, 84, 30, "", 14);
            buy->face->text(formatNumber(g.price), 46, 13, 14, White);
            buy->face->icon("IconCurrencyGold", 16, 13, Middle, 0.62f);
        }
        closeCross(724, 50);
    }
};

struct Team : Screen {
    struct Member {
        const char *name, *file;
        int element, level;
        float health;
    };
    void tile(Panel& to, const Member& m, float x, float y, const char* frame) {
        auto t = to.put(make<UIBitmapButton>(frame, 161, 74), x, y);
        t->face->frame("ContentBGDarker", 6, 4, 60, 63);
        remote(*t->face, "tamlings/" + std::string(m.file) + "_avatar", 11, 10, {.at = Corner});
        t->face->icon("TamlingLevelBG", 49, 51, Corner);
        t->face->plain(std::to_string(m.level), 52, 57, 10, White);
        remote(*t->face, "elements/" + std::to_string(m.element) + "_small", 132, 5, {.at = Corner});
        t->face->plain(m.name, 72, 20, 11, Slate);
        t->face->frame("XPBarBG", 71, 40, 80, 12);
        const bool well = m.health > 0.6f;
        t->face->put(make<Box>(76 * m.health, 8.f, Color(well ? 0xff4db53c : 0xfff09a2a)), 73, 42);
        t->face->put(make<Box>(76 * m.health, 4.f, Color(well ? 0xff8fe05a : 0xffffd25a)), 73, 42);
        t->face->frame("XPBarFrame", 71, 40, 80, 12);
    }
    Team() : Screen("My Tamlings", 170, 632) {
        const Member team[] = {{"Cinderam", "cinderam", 2, 14, 0.8f},
                               {"Narlet", "narlet", 1, 12, 1},
                               {"Mossnout", "mossnout", 3, 11, 0.45f},
                               {"Breezle", "breezle", 4, 9, 0.66f},
                               {"Grubble", "grubble", 5, 8, 1}};
        button(*all, "ButtonBGDarkLightBlue", 470, 582, 110, 46, "Cancel", 16)->on(Click, this, [this] {
            close();
        });
        button(*all, "ButtonBGLightGreen", 588, 582, 130, 46, "Save Order", 16);
        all->icon("PartyMainBG", 0, 40, Corner);
        all->text("Click and Drag to Change the Order of Your Team", 370, 78, 15);
        for (int i = 0; i < 4; ++i) {
            const float x = 16 + 178 * float(i);
            all->icon("PartyTamlingBG", x, 105, Corner);
            all->text(std::to_string(i + 1), x + 12, 117, 14, Gold);
            remote(*all, "tamlings/" + std::string(team[i].file) + "_back", x + 88, 209,
                   {.at = Foot, .width = 114, .height = 114, .mirrored = true});
            tile(*all, team[i], x + 8, 207, "ButtonBGLightBlue");
        }
        for (int i = 0; i < 12; ++i) {
            const float x = 22 + 178 * float(i % 4), y = 323 + 84 * float(i / 4);
            if (i < 10) {
                tile(*all, team[(i * 3 + 4) % 5], x + 2, y + 1,
                     i == 2 ? "ButtonBGYellow" : "ButtonBGLightBlue");
                continue;
            }
            all->icon("PartyCaptureMoreBG", x, y, Corner);
            all->text("Capture More Tamlings", x + 82, y + 38, 11, Faint);
        }
        closeCross(730, 52);
    }
};

void developerLayer() {
    Stage& stage = *app().stage;
    if (stage.find("AlwaysOnTopLayer")) return;
    QFKeyboard::init(stage);
    auto top = stage.add(make<AlwaysOnTopLayer>());
    auto stats = top->add(make<Stats>());
    stats->x = float(stage.width()) - 90;
    stats->y = 120;
    auto console = top->add(make<ConsoleWindow>());
    ConsoleWindow::enableSelectable();
    ConsoleWindow::attachCommand(
        "popup", console.get(),
        [](auto& words) {
            std::string message;
            for (auto& w : words) message += w + " ";
            PopupWindowManager::addPopups(make<Notice>("Message", message));
        },
        "Shows your words in a window", true);
    ConsoleWindow::attachCommand(
        "stats", console.get(), [s = Weak<Stats>(stats)] { s.get()->visible ^= true; },
        "Shows or hides the frame rate");
}

}  // namespace

void windows(Container& page) {
    developerLayer();
    auto all = page.add(make<Panel>());
    auto open = [&](float x, const char* label, Fn<void()> f) {
        button(*all, "ButtonBGLightBlue", x, 0, 170, 40, label, 15)->on(Click, &page, f);
    };
    open(0, "A question", [] { PopupWindowManager::addPopups(make<NewAbility>()); });
    open(180, "Two in turn", [] {
        PopupWindowManager::addPopups({make<Notice>("First", "Another one waits behind this."),
                                       make<Notice>("Second", "That was all.")});
    });
    open(360, "One over the other", [] {
        PopupWindowManager::addPopups(make<NewAbility>());
        after(&app(), 1.5, [] {
            PopupWindowManager::addPopups(make<Notice>("Wait!", "This one came later and is shown first."));
        });
    });
    open(540, "Closed on its way", [] {
        PopupWindowManager::addPopups(make<NewAbility>());
        after(&app(), 0.45, [] { PopupWindowManager::top()->close(); });
    });
    open(720, "A shop", [] { PopupWindowManager::addPopups(make<Shop>()); });
    open(900, "A team", [] { PopupWindowManager::addPopups(make<Team>()); });
    float x = 0;
    for (const char* frame :
         {"ButtonBGLightGreen", "ButtonBGRed", "ButtonBGOrange", "ButtonBGYellow", "ButtonBGDarkLightBlue"}) {
        button(*all, frame, x, 70, 150, 44, "Press me", 18);
        button(*all, frame, x, 124, 150, 44, "Not now", 18)->setDisabled(true);
        x += 160;
    }
    gallery::caption(page, 0, 230, "F12 opens the console: try help, Tab, popup Hello");
    all->put(make<UITextButton>("Rename", lettering(15), Gold), 0, 190);
    all->put(make<UIBitmapButton>(picture("closeButtonLarge")), 90, 182);
}

}  // namespace gallery
