// A side's team at the top of the screen: the fighter with its status icons. Under the pointer the whole team
// is listed, the next ones first.
#pragma once
#include "tamlings/battle/FightRecords.h"
#include "tamlings/battle/hud/StatusIconHolder.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/ui/creatures/AvatarTile.h"
#include "tamlings/ui/creatures/UIFightResultsTamlingHealthBar.h"
#include "tamlings/ui/creatures/UIFightResultsTamlingXPBar.h"

namespace tamlings::battle {

class UIFightTamlingInfo : public core::Panel {
public:
    explicit UIFightTamlingInfo(bool showXP);
    void init(const Ref<Tamling>& creature);
    bool fights = true;  // the others have a dark background

protected:
    void paint(Recorder& recorder) override;

private:
    const Ref<Picture> ground_;
    const Ref<const Bitmap> light_, dark_;
    Ref<Tamling> tamling_;
    Ref<UIFightResultsTamlingAvatar> tile_;
    Ref<ContentPicture> element_;
    Ref<core::Text> name_, level_;
    Ref<UIFightResultsTamlingHealthBar> health_;
    Ref<UIFightResultsTamlingXPBar> xp_;
};

class UIFightTamlingsQueue : public core::Panel {
public:
    UIFightTamlingsQueue(const TamlingsPlayer& side, const FightConfig& config);
    void switchTamlings(const Ref<Tamling>& fighter);
    void refreshStatusIcons() { statuses_->update(); }
    const std::vector<Ref<Tamling>>& lineUp() const { return lineUp_; }  // the fighter comes first

private:
    void died();
    void showAll(bool yes);
    void show();
    std::vector<Ref<Tamling>> lineUp_;
    Ref<StatusIconHolder> statuses_;
    Ref<UIFightTamlingInfo> active_;
    std::vector<Ref<UIFightTamlingInfo>> list_;
};

}  // namespace tamlings::battle
