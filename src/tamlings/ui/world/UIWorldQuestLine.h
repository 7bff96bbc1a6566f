// Current quests, as notes at the left edge. An arrow points at a new one; a click opens it.
#pragma once
#include "core/managers/AssetRetriever.h"
#include "tamlings/data/Achievement.h"
#include "tamlings/ui/world/UIWorldButtons.h"

namespace tamlings {

class UIWorldQuestIcon : public PictureButton {
public:
    UIWorldQuestIcon();
    void init(const Achievement& quest);  // a new quest pops in once its picture is loaded
    const Achievement& achievement() const { return quest_; }
    Signal<> signalNewQuest;  // it has popped in

private:
    void popIn();
    const Ref<core::RemotePicture> picture_;
    Achievement quest_;
    int popping_ = 0;
};

class UIWorldQuestArrow : public Container {  // "New Quest"
public:
    explicit UIWorldQuestArrow(bool firstUpdate);
    void show();  // vanishes by itself for quests that were there at the login
    void hide();

private:
    Script greet();
    const Ref<core::Panel> sign_;
    bool firstUpdate_;
    Script greeting_;
};

class UIWorldQuestLine : public WorldUI {
public:
    UIWorldQuestLine();
    void refreshQuestIcons();

private:
    struct Quest {
        std::string slot;
        Ref<UIWorldQuestIcon> icon;
        Ref<UIWorldQuestArrow> arrow;
    };
    Quest& of(const std::string& slot);
    void layOut();
    void open(const UIWorldQuestIcon& icon);
    std::vector<Quest> quests_;  // from top to bottom
    Value latestQuestLine_;
    bool firstUpdate_ = true;
};

}  // namespace tamlings
