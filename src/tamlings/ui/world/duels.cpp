/*
 * Shows a challenge to a duel, and the wait that follows on either side. Accepting only emits
 * ACCEPT_REQUEST with the challenger, while declining tells the server directly. The waiting
 * window hands its request or its "yes" to a MatchClient, whose signals decide the outcome: a
 * match closes the window and starts the fight, while a refusal, a lost connection or a missing
 * response ends in fail(), which keeps the window open with the reason.
 */
#include "tamlings/ui/world/duels.h"
#include <cmath>
#include "core/remote/WebCommandManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/creatures/AvatarTile.h"
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"

namespace tamlings {
using core::WebCommandManager;
using G = TamlingsGlobals;

// ---- the challenge

UIWorldPopupDuelChallenge::UIWorldPopupDuelChallenge(const Ref<TamlingsFriend>& challenger)
    : challenger_(challenger) {
    home = {0, -20};
    const auto light = put(make<Shape>(), 0, 10);
    light->blend = Blend::Screen;
    light->pointer = false;
    light->fill(Gradient::around({0, 0}, 360, {{0, 0xccffb441}, {0.5f, 0x55ffb441}, {1, 0x00ffb441}}, 0.6f))
        .ellipse(-360, -216, 720, 432);
    const auto card = put(make<core::Panel>(), -208, -60);
    card->frame("ButtonBGDarkLightBlue", 0, 0, 416, 120);
    card->frame("ContentBGDark", 8, 9, 400, 102);
    card->frame("TamlingBG", 18, 18, 56, 57);
    card->icon("FriendSilhouette", 21, 21, core::Corner);  // until the portrait is loaded
    const auto portrait =
        card->put(make<ContentPicture>(core::RemotePicture::Fit{.width = 50, .height = 50}), 46, 46);
    portrait->anywhere = true;
    portrait->path = challenger->avatar;
    const auto words =
        card->paragraph(challenger->name + " has challenged you to a duel!", 205, 34, 220, 20, White);
    words->style.leading = -2;
    words->maxHeight = 48;
    const auto team = challenger->tamlings();
    // Centres the row on 205. The tiles are 40 wide with 5 between them, so three take 45 * 3 - 5
    // = 130 and begin at 140.
    float x = 205 - (45 * float(team.size()) - 5) / 2;
    for (const TamlingsFriendTamling& tamling : team) {
        card->put(make<UISimpleTamlingButton>(40), x, 62)->init(tamling.avatar);
        x += 45;
    }

    const auto button = [&](float at, const char* label) {
        return card->put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 120, 46, label, 16.f), at,
                         128);
    };
    button(66, "Accept")->on(Click, this, [this] {
        TamlingsDuelEvent accepted;
        accepted.opponent = challenger_;
        emit(TamlingsDuelEvent::ACCEPT_REQUEST, accepted);
        close();
    });
    button(196, "Decline")->on(Click, this, [this] {
        WebCommandManager::sendCommand(commandPath("/duel/respond", {challenger_->pid, "no"}));
        close();
    });

    const auto figure = card->add(make<UIPlayerAvatarPreview>());
    figure->scaleX = -1;
    figure->pointer = figure->pointerChildren = false;
    // The position depends on the size, so it is worked out again after each update. Mirrored, the
    // figure reaches left from its x: with a width of 100 it gets x = 458 and spans 358 to 458,
    // centred on 408. The plain pointer keeps the figure from holding a reference to itself.
    figure->signalUpdated.add(this, [figure = figure.get()] {
        figure->x = 408 + std::ceil(figure->width() / 2);
        figure->y = 200 - figure->height();
    });
    // The handler above is connected first, so that an update during init() is not missed.
    if (challenger->avatarCreated()) figure->init(avatarLook(*challenger));
    // Stays invisible until onEnter() fades it in.
    figure->alpha = 0;
    figure_ = figure;
}
void UIWorldPopupDuelChallenge::onEnter() {
    PopupWindow::onEnter();
    tween(figure_, 0.3, {.alpha = 1});
}

// ---- waiting for each other

static std::string commandFor(const TamlingsFriend& opponent, bool accepting) {
    // The waiting window serves both sides: the challenged player answers, the challenger asks.
    if (accepting) return commandPath("/duel/respond", {opponent.pid, "yes"});
    return commandPath("/duel/request", {opponent.pid});
}

UIWorldPopupDuelRequesting::UIWorldPopupDuelRequesting(const Ref<TamlingsFriend>& opponent, bool accepting)
    : MatchWindow(accepting ? "Accepting Duel..." : "Requesting Duel...", 0.07f),
      opponent_(opponent),
      message_(text("", 0, -84, 22, Cream)),
      cross_(icon("GiantX", 0, -2)),
      client_(make<MatchClient>(commandFor(*opponent, accepting),
                                Search{{"pid", G::player->pid}, {"friend_pid", opponent->pid}})) {
    message_->maxWidth = 550;
    cross_->visible = false;
    text("", 0, 204, 16, Cream)
        ->set(markup("<font color='#ACD41D'>TIP!</font> Use Facebook Chat to communicate with your friends "
                     "while playing!"));

    const char* const later = "Please try again later.";
    client_->refused.add(this, [this, accepting, later](const Value& data) {
        // The server's reason becomes the title. Without one there is a general title and no
        // second text.
        const std::string why = data["msg"].toText();
        if (why.empty()) return fail("An error occurred");
        fail(why, accepting ? "" : later);
    });
    client_->unreachable.add(this, [this] { fail("Error connecting!"); });
    client_->lost.add(this, [this, later] { fail("You have lost your connection.", later); });
    client_->told.add(this, [this, later](const Value& command) {
        // Commands other than these two are ignored here.
        const std::string name = command["command"].toText();
        if (name == "TIMEOUT") return fail(opponent_->name + " did not respond.", later);
        if (name == "DECLINED") fail("Duel Request Declined.", later);
    });
    client_->matched.add(this, [this](const FightData& match) {
        // The match arrives as a reference, so it is copied before close() and can be given its
        // music.
        TamlingsFightEvent start;
        start.fightData = match;
        start.fightData.musicPath = "/game/assets/music/battle/duel.mp3";
        close();
        // This window may not be on the stage yet.
        app().stage->emit(TamlingsFightEvent::START_BATTLE_ARENA_FIGHT, start);
    });
    button->on(Click, this, [this] { cancelled(); });
}
void UIWorldPopupDuelRequesting::onClosed() {
    // However the window is closed, the client must not go on searching.
    client_->cancel();
    MatchWindow::onClosed();
}
void UIWorldPopupDuelRequesting::cancelled() {
    // Read before cancel(), which may change it. The server is told only if the client was still
    // seeking.
    const bool waited = client_->seeking();
    client_->cancel();
    if (waited) WebCommandManager::sendCommand(commandPath("/duel/cancel", {opponent_->pid}));
    close();
}
// Stops the client and turns the window into a notice: what becomes the title and why the message,
// which is blank when left out.
void UIWorldPopupDuelRequesting::fail(const std::string& what, const std::string& why) {
    client_->cancel();
    signs->removeFromParent();
    title->text = what;
    message_->text = why;
    cross_->visible = true;
}

}  // namespace tamlings
