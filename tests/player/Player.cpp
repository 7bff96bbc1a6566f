#include "Player.h"
#include <cmath>
#include "Eyes.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "platform/text/input.h"
#include "tamlings/main/AccountSelectionManager.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/conversation/Bubble.h"

using namespace core::engine;
using core::PopupWindowManager;

std::map<std::string, int> Player::tries;

Player::Player(Sandbox& box, Watch& watch, Random& luck, int width, int height, Mood mood)
    : Start(box, {}, width, height, playMoney()), box(box), watch(watch), luck(luck), mood(mood) {
    dice() = Random(luck.next());
    watch.follow(*this);
}
Player::~Player() { watch.leave(); }

// ---- looking

World* Player::world() {
    main_ = nullptr;
    for (const auto& part : TamlingsMain::instance()->mainLayer->children())
        if (auto* found = dynamic_cast<TamlingsWorldMain*>(part.get())) main_ = found;
    return main_ ? main_->world.get() : nullptr;
}
Player::Scene Player::scene() {
    if (PopupWindowManager::top()) return Popup;
    if (first<AccountSelectionManager>(stage)) return Chooser;
    if (first<battle::BattleMain>(stage)) return Fight;
    const World* land = world();
    if (!land || !land->zone()) return Waiting;
    if (ConversationManager::currentNPC()) return Talk;
    return land->held(World::Input | World::View) ? Waiting : Land;
}

bool Player::atRest() { return scene() == Land && view().additionalUnsortedItems.empty(); }

static void collect(Stage& stage, DisplayObject& o, Player::Things& to) {
    if (!o.visible || o.alpha <= 0 || dynamic_cast<core::engine::Viewport*>(&o)) return;
    const bool field = dynamic_cast<InputField*>(&o);
    const Point middle = Driver::middle(o);
    const bool onScreen = Rect{0, 0, float(stage.width()), float(stage.height())}.has(middle);
    if ((o.hand || field) && onScreen && Driver::within(stage.under(middle), &o)) to.push_back(&o);
    if (auto* all = dynamic_cast<Container*>(&o); all && all->pointerChildren)
        for (auto& child : all->children()) collect(stage, *child, to);
}
// Looks for odd text, and for what the last scene has left behind.
void Player::look(Scene now) {
    std::set<std::string> odd = oddWords(stage);
    // The amount of virtue stands on its meter's edge.
    const std::string virtue = "/" + std::to_string(G::player->virtueLimit) + "\" runs out of its frame";
    std::erase_if(odd, [&](const std::string& what) {  // the longest names that it has given may be cut
        const auto has = [&](std::string_view words) { return what.find(words) != what.npos; };
        return has(virtue) || (has("is cut") && (has("Wwwwww") || has("Neil") || has("qwertz")));
    });
    // After an outage pictures may be late, and people may talk to the player anywhere. So does the guard who
    // comes when the first Tamling has fainted.
    const bool comforted = G::player->isTamlingDead() && !G::player->stats.sawTamlingDie;
    if (now == Talk && watch.calm() && !comforted && view().hides(world()->avatar->cell()))
        odd.insert("the player talks behind something");
    if (now == Land) {
        if (first<Bubble>(stage)) odd.insert("a speech bubble is left over");
        if (stage.find("tooltip") && stage.under(stage.pointer()) == &view())
            odd.insert("a tooltip is left over");
        for (const auto& part : world()->children())
            if (part->visible && part->alpha > 0 && dynamic_cast<Box*>(part.get()))
                odd.insert("the land stays covered");
    }
    watch.look(odd);
}
Player::Things Player::pressable() {
    Things all;
    collect(stage, stage, all);
    return all;
}

// ---- acting

void Player::pass(double seconds) {
    watch.thinks();
    // Larger steps, as on a slow machine, give the same game in less time.
    const double frame = mood == Determined || sanitized ? 0.1 : 1. / app->framesPerSecond;
    for (int n = int(std::ceil(seconds / frame)); n > 0; --n) step(frame);
    if (gameTime() < troubleEnds_) return;
    box.behave();
    troubleEnds_ = 1e9;
    waitingSince_ = gameTime();  // the game could not go on before
}
bool Player::waitFor(const Fn<bool()>& condition, double patience) {
    for (const double end = gameTime() + patience; gameTime() < end; pass(0.1))
        if (condition()) return true;
    return false;
}

static void read(DisplayObject& o, std::string& text) {
    text += o.shownText();
    if (auto* all = dynamic_cast<Container*>(&o))
        for (auto& child : all->children())
            if (child->visible && text.size() < 40) read(*child, text);
}
DisplayObject* Player::button(std::string_view says) {
    for (DisplayObject* thing : pressable()) {
        std::string text;
        read(*thing, text);
        if (thing->name == says || text.starts_with(says)) return thing;
    }
    return nullptr;
}
static std::string describe(DisplayObject& thing) {
    std::string text;
    read(thing, text);
    return thing.className() + (thing.name.empty() ? "" : " " + thing.name) + " \"" + text + "\"";
}
static std::string kind(const std::string& description) {
    std::string letters;
    for (const char c : description)
        if (c < '0' || c > '9') letters += c;
    return letters;
}
std::map<std::string, int> Player::known_;

void Player::press(DisplayObject& thing) {
    const Ref<DisplayObject> keep(&thing);
    say("presses " + describe(thing));
    ++known_[kind(describe(thing))];
    click(middle(thing));
    pass(0.1);
    if (dynamic_cast<InputField*>(&thing)) {
        static const char* const words[] = {"Ann", "<b>O'Neil</b> & \"Söhne\"", "", "12345",
                                            "Wwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwww"};
        key('a', true);
        type(words[among(std::size(words))]);
    } else if (thing.stage() && luck.real() < 0.4)  // some choices need a second click
        click(middle(thing));
    pass(luck.real(0.1, 0.8));
}
void Player::arrive() {
    pass(0.2);
    waitFor([this] { return scene() != Land || !world()->avatar->walking(); }, 90);
    pass(0.5);
}
void Player::use(const Ref<WorldEntity>& thing) {
    say("goes to " + thing->trigger->actionType + " " + thing->tooltip);
    const Ref<WorldZone> zone = world()->zone();
    AvatarEntity& avatar = *world()->avatar;
    // Clicks only things on the screen.
    const auto way = zone->pathfinder.findPath(avatar.cell(), thing->anchor(), 6 * cellSize);
    if (!way.path.empty()) {
        avatar.travelPath(way.path);
        arrive();
    }
    if (scene() != Land || world()->zone() != zone) return;
    view().objectClicked.emit(thing);
    arrive();
}
void Player::pressSomething(const Things& things) {
    if (things.empty()) return pass(0.5);
    std::vector<double> interest;
    double sum = 0;
    for (DisplayObject* thing : things) {
        interest.push_back(1. / (1 + known_[kind(describe(*thing))]));
        sum += interest.back();
    }
    double at = luck.real(0, sum);
    size_t chosen = 0;
    while (chosen + 1 < things.size() && (at -= interest[chosen]) > 0) ++chosen;
    press(*things[chosen]);
}
// Disturbs one or all of the servers in one way, for seconds or minutes.
void Player::loseNetwork() {
    const sandbox::Mood moods[] = {{.refuse = true}, {.drop = true},  {.cut = true},
                                   {.delay = 12},    {.reply = "[]"}, {.reply = "<h1>Oops"}};
    const int mood = among(std::size(moods)), lost = 1 + among(7);
    const double length = 3 * std::pow(60, luck.real());
    std::string servers;
    for (const auto& [server, bit] : {std::pair{"/", 1}, {"/game/", 2}, {"fight", 4}}) {
        box.misbehave(server, lost & bit ? moods[mood] : sandbox::Mood{});
        if (lost & bit) servers += std::string(" ") + server;
    }
    say("loses" + servers + " for " + std::to_string(int(length)) + " s, way " + std::to_string(mood));
    watch.trouble(length + 60);
    troubleEnds_ = gameTime() + length;
}

// ---- one action

// After many failed tries the player clicks everything in order. If that does not help, there is no way on.
void Player::leavePopup() {
    const core::PopupWindow* const popup = PopupWindowManager::top();
    for (int round = 0; round < 3; ++round)
        for (size_t i = 0; PopupWindowManager::top() == popup; ++i) {
            const Things things = pressable();
            if (i >= things.size()) break;
            press(*things[things.size() - 1 - i]);
            pass(1);
        }
    if (waitFor([popup] { return PopupWindowManager::top() != popup; }, 8)) return;
    if (troubled()) return;  // "Try Again" helps once the servers answer
    watch.fault("no way out of " + popup->className());
    PopupWindowManager::forceCloseTopPopup();
}
// The game is busy, or waits for one certain button.
bool Player::wait() {
    if (waitingSince_ < 0) waitingSince_ = gameTime();
    pass(0.2);
    const Things things = pressable();
    if (!things.empty() && luck.real() < 0.2) pressSomething(things);
    if (troubled() || gameTime() < waitingSince_ + 90) return true;
    watch.fault("nothing can be done any more");
    return false;
}
bool Player::act() {
    watch.thinks();
    const Scene now = scene();
    const void* place = now == Popup ? PopupWindowManager::top() : nullptr;
    if (now == Fight) place = first<battle::BattleMain>(stage);
    if (std::exchange(before_, place) != place) {
        tries_ = 0;
        since_ = gameTime();
        if (now == Popup) {
            const std::string popup = PopupWindowManager::top()->className();
            watch.sees(popup);
            // A fight that an outage has ended says nothing about the strength of a boss.
            if (popup == "UIFightResults" && !challenged.empty()) ++tries[std::exchange(challenged, {})];
        }
        if (now == Fight && place != std::exchange(fight_, place)) {
            watch.sees("fights");
            ++fights;
        }
    }
    if (now == Land && std::exchange(zone_, world()->zone()->mapId) != world()->zone()->mapId) {
        watch.sees("zone-" + std::to_string(zone_));
        // A curious player may have fumbled, and so walked on already.
        if (mood == Determined && view().hides(world()->avatar->cell()))
            watch.fault("the player arrives behind something");
    }
    look(now);
    inPopups_ = now == Popup ? inPopups_ + 1 : 0;
    if (inPopups_ > 25 && luck.real() < 0.4)  // leave, to see more elsewhere
        for (DisplayObject* thing : pressable())
            if (thing->className() == "UICloseButton") {
                press(*thing);
                return true;
            }
    if (now == Popup && ++tries_ > 40) {
        leavePopup();
        tries_ = 0;
    }
    if (now == Fight && gameTime() > since_ + 1200) {
        watch.fault("a fight without an end");
        return false;
    }
    if (now == Land) fight_ = nullptr;
    if (now != Waiting)
        waitingSince_ = -1;
    else if (mood == Determined || luck.real() < 0.9)
        return wait();

    double sum = 0;
    std::vector<std::pair<const Deed*, double>> sensible;
    for (const Deed& deed : deeds)
        if (deed.scene == now && deed.weight[mood] > 0 && (!deed.sense || deed.sense(*this)))
            sensible.emplace_back(&deed, sum += deed.weight[mood]);
    const double at = luck.real(0, sum);
    for (const auto& [deed, upTo] : sensible)
        if (at <= upTo) {
            say(deed->name);
            deed->act(*this);
            break;
        }
    return !enough;
}
