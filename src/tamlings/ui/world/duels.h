// Duels between friends. The first window asks the challenged player. Both players wait in the second until
// the match server has brought them together.
#pragma once
#include "tamlings/data/TamlingsFriends.h"
#include "tamlings/ui/battlearena/MatchClient.h"
#include "tamlings/ui/battlearena/MatchWindow.h"

namespace tamlings {

class UIWorldPopupDuelChallenge : public core::PopupWindow {
public:
    explicit UIWorldPopupDuelChallenge(const Ref<TamlingsFriend>& challenger);

private:
    void onEnter() override;
    Rect whole() const override { return {-208, -100, 480, 280}; }
    const Ref<TamlingsFriend> challenger_;
    Ref<DisplayObject> figure_;
};

class UIWorldPopupDuelRequesting : public MatchWindow {
public:
    explicit UIWorldPopupDuelRequesting(const Ref<TamlingsFriend>& opponent, bool accepting = false);

private:
    void onClosed() override;
    void cancelled();
    void fail(const std::string& what, const std::string& why = {});
    const Ref<TamlingsFriend> opponent_;
    const Ref<core::Text> message_;
    const Ref<Picture> cross_;
    const Ref<MatchClient> client_;
};

}  // namespace tamlings
