// Searches for an opponent in an arena, and shows the progress. Gives up after three minutes.
//   const auto search = make<UIBattleArenaSearching>("valor");
//   search->signalMatched.add(this, [this](const FightData& fight) { go(fight); });
// The player's "Cancel" closes it. After a match the listener must close it.
#pragma once
#include "tamlings/ui/battlearena/MatchClient.h"
#include "tamlings/ui/battlearena/MatchWindow.h"

namespace tamlings {

class UIBattleArenaSearching : public MatchWindow {
public:
    explicit UIBattleArenaSearching(const std::string& arena);
    Signal<const FightData&> signalMatched;
    // Shows a message of the server for so many seconds. With `abort` the search ends afterwards.
    void showMessage(const std::string& message, int seconds, bool abort = false);
    void abortSearch();

private:
    void onClosed() override;
    void paint(Recorder& recorder) override;
    void tick();
    void apologise();
    void say(const std::string& words);
    std::string nextLine();

    const Ref<MatchClient> client_;
    const double start_ = gameTime();
    std::vector<std::string> lines_;
    size_t next_ = 0;
    const Ref<core::Text> words_;
    const Ref<Shape> bar_;  // shrinks during the first minute
    std::string message_;   // the server's last one
    double holds_ = 0;      // until when it is shown
    int ticks_ = 0, clock_ = 0;
    bool aborted_ = false;
};

}  // namespace tamlings
