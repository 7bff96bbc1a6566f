/*
 * Runs the light over a board of prizes while a server request decides where it stops. spin()
 * takes the price, starts hop() and sends the request. land() puts the drawn index into prize_,
 * which hop() watches, while fail() stops the hopping and gives the price back. When the light has
 * stopped, a popup shows the prize, and its signal either starts a paid spin or closes the board.
 */
#include "tamlings/ui/party/UIDailySpin.h"
#include <algorithm>
#include "core/ui/interfaceSound.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/RewardProcessor.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/send.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/buttons/UIPurchaseButton.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/screens/Rays.h"

namespace tamlings {

using core::playInterfaceSound, core::PopupWindowManager;
using Fit = core::RemotePicture::Fit;
using G = TamlingsGlobals;

// Three rows of three. hop() also draws its fields from this number.
constexpr int fields = 9;

// ---- a field

UIDailySpinRewardPanel::UIDailySpinRewardPanel(const TamlingsReward& reward)
    : normal_(add(make<core::Panel>())), lit_(add(make<core::Panel>())) {
    // Both grounds are added before picture and name, so they lie behind them; highlight() shows
    // one of the two.
    for (const auto& ground : {normal_, lit_}) {
        ground->frame("ContentBGDark", 0, 0, 126, 136);
        ground->icon("ItemLight", 63, 78, core::Middle, 1.9f);
    }
    lit_->color = {1.4f, 0.5f, 0.5f, 1, 110};  // the frame has hardly any red of its own
    put(make<ContentPicture>(Fit{.maxWidth = 100, .maxHeight = 80}), 63, 78)->path = reward.largeImage;
    const auto name = text(reward.name, 63, 21, 15, White);
    name->maxWidth = 108;
    name->style.outlineColor = 0xff000000;
    highlight(false);
}
void UIDailySpinRewardPanel::highlight(bool yes) {
    normal_->visible = !yes;
    lit_->visible = yes;
}

// ---- the board

UIDailySpin::UIDailySpin() : ScreenWindow("Daily Spin", 444, 540, {.letters = 22}) {
    home.y = -298;
    text("Come back once a day for a free spin", 222, 65, 18, White);
    const auto board = put(make<core::Panel>(), 25, 86);
    for (const Value& data : G::player->spinRewards.items()) {
        // The index gives the place: 5 is column 2, row 1, at 268, 145. rewards_ and panels_ grow
        // together, so that one index from the server fits both.
        const int at = int(panels_.size());
        if (at == fields) break;
        rewards_.emplace_back(data);
        panels_.push_back(board->put(make<UIDailySpinRewardPanel>(rewards_.back()), 134 * float(at % 3),
                                     145 * float(at / 3)));
    }
    put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 200, 50, "Spin", 22.f), 122, 518)
        ->on(Click, this, [this] {
            // Taken before the spin starts; otherwise a second click on the button would start
            // another free spin beside the first.
            still_ = core::holdClicks(this);
            spin(true);
        });
}
void UIDailySpin::onAdded() {
    ScreenWindow::onAdded();
    quiet_ = NoticeQueue::hold();
}
void UIDailySpin::light(int which) {
    for (int i = 0; i < int(panels_.size()); ++i) panels_[size_t(i)]->highlight(i == which);
    lit_ = which;
}

void UIDailySpin::spin(bool free) {
    // Kept in both callbacks, so that a failure gives back exactly what was taken, even if
    // spinCost has changed by then. For a free spin it is 0.
    const int32_t price = free ? 0 : G::player->spinCost;
    G::player->change(Currency::Platinum, -price);
    // Must be reset before hopping, or the prize of the last spin would end the loop without the
    // new answer.
    prize_ = -1;
    // No field is lit here, since the blinking ends dark and lit_ is then -1. So the first hop
    // counts from field 0.
    hopping_ = hop(std::max(lit_, 0));
    send(this, {.path = free ? "/spin/free" : "/spin/paid",
                .ok = [this, price](const Value& answer) { land(answer, price); },
                .failed = [this, price](const Value& answer) { fail(answer, price); },
                .answer = TamlingsWebResponseType::SPIN});
}
// Hops quickly at first, then more and more slowly; for at least four seconds, and until the server has drawn
// a prize.
Script UIDailySpin::hop(int from) {
    const double began = gameTime();
    double slower = 10;
    int pause = 40;  // ms
    // A late answer only makes the light hop on, slower and slower. Without an answer, fail() has
    // to stop the script from outside, as prize_ stays -1.
    while (gameTime() - began < 4 || prize_ < 0) {
        // Steps over the lit field: with 3 lit, a draw of 2 stays 2, but 3 becomes 4 and 7 becomes
        // 8.
        const int other = dice().whole(0, fields - 2);
        from = other < from ? other : other + 1;  // never the same field twice in a row
        light(from);
        playInterfaceSound("roulette_blip");
        // The pauses begin with 50, 60 and 71 ms, as the step itself grows by 5 percent each time.
        pause = int(pause + slower);
        slower *= 1.05;
        co_await seconds(pause / 1000.0);
    }
    playInterfaceSound("roulette_finish");
    // One second of blinking: the prize is lit in steps 0, 2 and 4, and the last step leaves the
    // board dark.
    for (int i = 0; i < 6; ++i) {
        light(i % 2 ? -1 : prize_);
        co_await seconds(1.0 / 6);
    }
    // Let go before the popup opens, so that the balances show the prize while the player decides
    // about another spin.
    worth_ = nullptr;
    const auto popup = make<UIDailySpinReward>(rewards_[size_t(prize_)]);
    popup->signalSpinAgain.once(this, [this](bool again) {
        if (again)
            spin(false);
        else
            close();
    });
    PopupWindowManager::addPopups(popup);
}
void UIDailySpin::land(const Value& answer, int32_t price) {
    const int prize = answer["index"].toInt(-1);
    // Checked before prize_ is set, since hop() uses it as an index without a further check. The
    // empty answer gives no reason, so the general text is shown.
    if (prize < 0 || prize >= int(rewards_.size())) return fail({}, price);
    prize_ = prize;
    worth_ = processReward(rewards_[size_t(prize)]);
    G::player->spinEnabled = false;
}
void UIDailySpin::fail(const Value& answer, int32_t price) {
    // The script stops first, or its next hop would light a field again.
    hopping_.stop();
    light(-1);
    G::player->change(Currency::Platinum, price);
    noticeThen(this, reason(answer, "Something went wrong. Please try again later."), "", "Okay",
               [this] { close(); });
}

// ---- the prize

UIDailySpinReward::UIDailySpinReward(const TamlingsReward& reward) {
    home = {-230, -135};
    // Rays and confetti are added before the frame, so that the frame covers their middle.
    put(make<Rays>(380.f, 0.5f, ColorTransform{0.5f, 0.85f, 1}), 230, 115);
    const auto confetti = icon("Confetti", 230, 120, core::Middle, 1.5f);
    tween(confetti, 4, {.y = confetti->y + 90, .alpha = 0}, {.ease = Ease::SineIn});
    frame("ButtonBGDarkLightBlue", 0, 0, 460, 250);
    text("Congratulations!", 230, 27, 28, Gold);
    frame("ContentBGDark", 20, 50, 420, 168);
    const auto window = put(make<core::Panel>(), 22, 52);
    window->clipped = true;
    window->scroll = {0, 0, 416, 164};
    window->put(make<Rays>(250.f, 0.8f, ColorTransform{0.5f, 0.9f, 1}), 208, 66);
    const auto prize = window->put(make<ContentPicture>(Fit{.maxWidth = 90, .maxHeight = 90}), 208, 64);
    prize->path = reward.largeImage;
    prize->scaleX = prize->scaleY = 0.4f;
    tween(prize, 0.4, {.scale = 1}, {.ease = Ease::BackOut, .delay = 0.3f});
    // A name such as "Big Win!" keeps its own mark and gets no second one.
    const char* end = reward.name.ends_with('!') ? "" : "!";
    window->text("Your prize: " + reward.name + end, 208, 138, 20, White)->maxWidth = 250;

    const int32_t cost = G::player->spinCost;
    const auto again = put(make<UIPurchaseButton>("Spin Again!", cost, Currency::Platinum, 18.f, 50), 0, 226);
    const float wide = again->width();
    // Both buttons are equally wide, with a gap of 16 around the middle at 230: a width of 180
    // puts this one at 42, ending at 222.
    again->x = 222 - wide;
    again->on(Click, this, [this, cost] {
        spend(Currency::Platinum, cost, "You do not have enough Platinum to spin again.", [this] {
            // Set before close(), because onClosed() sends it on. The new spin is started by the
            // board, not here.
            spinAgain_ = true;
            close();
        });
    });
    put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, int(wide), 50, "I'm Done", 18.f), 238, 226)
        ->on(Click, this, [this] { close(); });
}
void UIDailySpinReward::onClosed() {
    // Closing without a confirmed new spin sends false, which closes the board too.
    signalSpinAgain.emit(spinAgain_);
    PopupWindow::onClosed();
}

}  // namespace tamlings
