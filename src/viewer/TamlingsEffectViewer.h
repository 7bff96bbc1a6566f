// The viewer itself: two creatures on the battle stage, and effects between them on demand.
#pragma once
#include "platform/data/store.h"
#include "tamlings/battle/effects/EffectManager.h"
#include "viewer/MusicPanel.h"
#include "viewer/ToolPanel.h"

namespace viewer {

class TamlingsEffectViewer : public Container {
public:
    explicit TamlingsEffectViewer(std::string baseURL);  // of the content server

private:
    enum Side { Player, Enemy };
    void layOut();
    void say(std::string line);
    void loadListing();
    void readListing(const std::string& xml);
    void showTamling(Side side);
    void showBackground();
    void cast(Side at, bool self);
    void viewed(const std::string& path);
    void relabel();

    const std::string BASE_URL;
    Store history_{"fileHistory"};
    const Ref<tamlings::battle::FightLayer> fightLayer_ = make<tamlings::battle::FightLayer>();
    const Ref<tamlings::battle::BattleSprite> fighters_[2];
    const Ref<tamlings::battle::EffectManager> effects_;
    const Ref<ToolPanel> tools_ = make<ToolPanel>();
    const Ref<MusicPanel> music_;
    const Ref<Text> message_;
    bool loading_[2] = {}, fled_[2] = {};
    bool self_ = false;  // the last cast was at the caster itself; a random one is like it
};

}  // namespace viewer
