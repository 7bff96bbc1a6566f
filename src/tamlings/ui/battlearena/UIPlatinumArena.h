// The two arenas with a silver frame. In the platinum arena teams of the highest level earn platinum, up to a
// cap each week, and more for a winning streak. In the daily arena everybody seeks the day's mystery Tamling.
#pragma once
#include "core/utils/Countdown.h"
#include "tamlings/ui/battlearena/ArenaLobby.h"
#include "tamlings/ui/battlearena/EarningsBar.h"

namespace tamlings {

class SilverArena : public ArenaLobby {
protected:
    SilverArena(const Arena& arena, const std::string& title, const std::string& background,
                const std::string& join);
    const Ref<EarningsBar> bar;
};

class UIPlatinumArena : public SilverArena {
public:
    UIPlatinumArena();

private:
    void buildBonuses();
    void paint(Recorder& recorder) override;
    struct Bonus {
        int wins;
        Ref<core::UIBitmapButton> box;
        Ref<Picture> tick;
    };
    std::vector<Bonus> bonuses_;
    Ref<Box> open_, locked_;  // with tooltips about both parts of the bar
};

class UIDailyArena : public SilverArena {
public:
    UIDailyArena();

private:
    void onEnter() override;
    void paint(Recorder& recorder) override;
    void showRewards(const Value& data);
    core::Countdown day_;
    int winsNeeded_ = 0;  // for the mystery Tamling; 0: unknown
    struct Prize {
        int wins;
        Ref<Picture> tick;
    };
    std::vector<Prize> prizes_;
    Ref<core::Panel> rewards_;
};

}  // namespace tamlings
