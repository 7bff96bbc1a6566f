/*
 * Keeps the player company while a MatchClient looks for an opponent: changing lines, messages
 * from the server and a shrinking bar. A tick each second decides what happens next. Problems and
 * the end of patience only set aborted_ through abortSearch, and a later tick turns that into the
 * final apology, which leaves the window open until the button closes it. A match is passed on
 * through signalMatched.
 */
#include "tamlings/ui/battlearena/UIBattleArenaSearching.h"
#include <algorithm>
#include "core/console/Console.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ask.h"

namespace tamlings {

// Counted in ticks of the one-second clock, so a new line is due at ticks 7, 14, 21 and so on.
constexpr int patience = 180, lineEvery = 7;  // seconds
constexpr float barLength = 500;

static std::vector<std::string> shuffledLines() {
    std::vector<std::string> lines{
        "Locating a formidable team...",      "Looking for a noble challenger...",
        "Finding a challenging foe...",       "Inspecting available teams...",
        "Examining potential adversaries...", "Interviewing qualified opponents...",
        "Summoning worthy competitors...",    "Today could be your lucky day...",
        "Are you ready for a great battle?",  "Calling fighters to the arena..."};
    // Shuffles from the back by swapping each entry with one at or before it, so no line is lost
    // or doubled.
    for (int i = int(lines.size()) - 1; i > 0; --i)
        std::swap(lines[size_t(i)], lines[size_t(dice().whole(0, i))]);
    return lines;
}

// nextLine() already runs in this list and reads lines_ and next_, so the class must declare both
// before words_; members are initialised in the order of declaration.
UIBattleArenaSearching::UIBattleArenaSearching(const std::string& arena)
    : MatchWindow("SEARCHING", 0.065f),
      client_(make<MatchClient>(commandPath("/battle_arena/server", {arena}), Search{{"arena", arena}})),
      lines_(shuffledLines()),
      words_(text(nextLine(), 0, -88, 20, White)),
      bar_(put(make<Shape>(), 0, -124)) {
    title->y = -162;
    signs->y = 0;
    signs->below = 15;
    button->y = 124;
    words_->style.wrap = 560;
    words_->maxHeight = 50;
    add(signs);

    client_->matched.add(this, [this](const FightData& fight) { signalMatched.emit(fight); });
    client_->told.add(this, [this](const Value& command) {
        if (command["command"].toText() == "SERVER_MESSAGE")
            showMessage(command["message"].toText(), command["time"].toInt(), command["abort"].toBool());
    });
    client_->refused.add(this, [this](const Value& data) {
        notice(reason(data, "An error occurred when attempting to retrieve a match server."));
        abortSearch();
    });
    client_->unreachable.add(this, [this](const std::string& why) {
        notice(why);
        abortSearch();
    });
    client_->lost.add(this, [this] {
        if (aborted_) return;  // the server has said why before it hung up
        notice("You have lost your connection.");
        abortSearch();
    });
    button->on(Click, this, [this] {
        client_->cancel();
        close();
    });
    clock_ = every(this, 1, [this] { tick(); });
}
// Covers closing by other ways than the button. After the button, this second cancel() returns at
// once.
void UIBattleArenaSearching::onClosed() {
    client_->cancel();
    MatchWindow::onClosed();
}
void UIBattleArenaSearching::paint(Recorder& recorder) {
    // The bar reaches zero after 60 seconds, with 250 left after 30, although the search itself
    // goes on until patience runs out.
    const float left = barLength * float(1 - std::min(1.0, (gameTime() - start_) / 60));
    bar_->clear();
    if (left > 0)
        bar_->fill(0xe6ffffff).line(1, 0xe6808080).roundRect(-left / 2, 0, left, 4, std::min(2.f, left / 2));
    MatchWindow::paint(recorder);
}

// ---- messages

std::string UIBattleArenaSearching::nextLine() {
    const size_t line = next_ % lines_.size();
    ++next_;
    return lines_[line];
}
// The text changes while it is invisible, between fading out and fading in. The lambda holds its
// own copy of the words, as the caller's string may be gone by then.
void UIBattleArenaSearching::say(const std::string& words) {
    tween(words_, 0.55, {.alpha = 0})->then(this, [this, words] {
        words_->text = words;
        tween(words_, 0.35, {.alpha = 1});
    });
}
void UIBattleArenaSearching::showMessage(const std::string& message, int seconds, bool abort) {
    message_ = message;
    say(message);
    // Returns before a new hold is set, so the apology follows at the next tick unless an earlier
    // message is still being held.
    if (abort) return abortSearch();
    holds_ = gameTime() + std::max(0, seconds);
    core::Console::log("showMessage! " + std::to_string(wallTime() + int64_t(seconds) * 1000) + " " +
                       std::to_string(seconds) + " " + escapeHtml(message));
}
void UIBattleArenaSearching::abortSearch() {
    core::Console::log("Searching aborted");
    aborted_ = true;
}

void UIBattleArenaSearching::tick() {
    ++ticks_;
    // A held message delays everything below, the apology included, while ticks_ counts on. If
    // tick 180 falls into the hold, the >= below still catches it afterwards.
    if (!message_.empty() && gameTime() < holds_) return;
    if (aborted_) return apologise();
    if (ticks_ >= patience) {
        signs->scatter();
        return abortSearch();
    }
    if (ticks_ % lineEvery == 0) say(nextLine());
}
void UIBattleArenaSearching::apologise() {
    // Without the clock no further tick can replace the apology or repeat it.
    cancel(clock_);
    client_->cancel();
    signs->scatter();
    std::string words = "Sorry!\n\nWe couldn't find a worthy competitor.\n\n";
    if (!message_.empty()) words += message_ + "\n\n";
    words_->y = -15;  // so that all lines stay between the bar and the button
    words_->maxHeight = 194;
    // A fade still running from say() would otherwise put its own words over the apology, or leave
    // it half transparent.
    stopTweens(words_);
    words_->alpha = 1;
    words_->text = words + "Please try again.";
    button->label->text = "Close";
}

}  // namespace tamlings
