#include "tamlings/ui/battlearena/UIBattleArenaSearching.h"
#include <algorithm>
#include <cmath>
#include "core/console/Console.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ask.h"

namespace tamlings {

constexpr int patience = 180, lineEvery = 7;  // seconds
constexpr float barLength = 500;

static std::vector<std::string> shuffledLines() {
    std::vector<std::string> lines{
        "Locating a formidable team...",      "Looking for a noble challenger...",
        "Finding a challenging foe...",       "Inspecting available teams...",
        "Examining potential adversaries...", "Interviewing qualified opponents...",
        "Summoning worthy competitors...",    "Today could be your lucky day...",
        "Are you ready for a great battle?",  "Calling fighters to the arena..."};
    for (int i = int(lines.size()) - 1; i > 0; --i)
        std::swap(lines[size_t(i)], lines[size_t(dice().whole(0, i))]);
    return lines;
}

UIBattleArenaSearching::UIBattleArenaSearching(const std::string& arena)
    : MatchWindow("SEARCHING", 0.065f),
      client_(make<MatchClient>(commandPath("/battle_arena/server", {arena}), Search{{"arena", arena}})),
      lines_(shuffledLines()),
      words_(text(nextLine(), 0, -88, 20, Cream)),
      bar_(put(make<core::Panel>(), 0, -124)),
      left_(make<Box>(barLength, 4.f, Color(0xe6ffffff))) {
    title->y = -162;
    signs->y = 10;
    button->y = 124;
    words_->style.wrap = 560;
    bar_->put(make<Shape>(), 0, 2)->fill(Ink).roundRect(-252, -4, 504, 8, 4);
    bar_->add(left_);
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
void UIBattleArenaSearching::onClosed() {
    client_->cancel();
    MatchWindow::onClosed();
}
void UIBattleArenaSearching::paint(Recorder& recorder) {
    left_->w = barLength * float(1 - std::min(1.0, (gameTime() - start_) / 60));
    left_->x = -left_->w / 2;
    MatchWindow::paint(recorder);
}

// ---- messages

std::string UIBattleArenaSearching::nextLine() {
    const size_t line = next_ % lines_.size();
    ++next_;
    return lines_[line];
}
void UIBattleArenaSearching::say(const std::string& words) {
    tween(words_, 0.55, {.alpha = 0})->then(this, [this, words] {
        words_->text = words;
        tween(words_, 0.35, {.alpha = 1});
    });
}
void UIBattleArenaSearching::showMessage(const std::string& message, int seconds, bool abort) {
    message_ = message;
    say(message);
    if (abort) return abortSearch();
    holds_ = gameTime() + std::max(0, seconds);
    core::Console::log("showMessage! " + std::to_string(std::lround(holds_ * 1000)) + " " +
                       std::to_string(seconds) + " " + escapeHtml(message));
}
void UIBattleArenaSearching::abortSearch() {
    core::Console::log("Searching aborted");
    aborted_ = true;
}

void UIBattleArenaSearching::tick() {
    ++ticks_;
    if (!message_.empty() && gameTime() < holds_) return;
    if (aborted_) return apologise();
    if (ticks_ >= patience) return abortSearch();
    if (ticks_ % lineEvery == 0) say(nextLine());
}
void UIBattleArenaSearching::apologise() {
    cancel(clock_);
    client_->cancel();
    tween(signs, 1.3, {.scaleX = 1.6f, .scaleY = 1.3f, .alpha = 0});
    std::string words = "Sorry!\n\nWe couldn't find a worthy competitor.\n\n";
    if (!message_.empty()) words += message_ + "\n\n";
    // A message of several lines needs the room of the signs.
    title->visible = bar_->visible = false;
    words_->y = -30;
    stopTweens(words_);
    words_->alpha = 1;
    words_->text = words + "Please try again.";
    button->label->text = "Close";
}

}  // namespace tamlings
