// Tiles with a portrait, which brighten under the pointer and have the name as a tooltip. They read their
// record before each drawing, and need no signals.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/data/Tamling.h"
#include "tamlings/data/TamlingsFriends.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/ui/creatures/LevelBadge.h"

namespace tamlings {

class AvatarTile : public core::UIBitmapButton {
protected:
    AvatarTile(std::string_view frame, int width, int height, Rect window);
    virtual void show() = 0;  // before each drawing
    // "unknown" is an opponent nobody has met yet. anywhere: the picture may be on any web server, as those
    // of people are.
    void setPortrait(const std::string& path, bool anywhere = false);
    bool dead_ = false;
    void look(State state) final;
    const Ref<core::Panel> window_;

private:
    const Ref<ContentPicture> portrait_;
    const Ref<Picture> unknown_;
};

// A creature with its level, 65 x 65.
class TamlingAvatar : public AvatarTile {
public:
    explicit TamlingAvatar(bool showDead = true);  // grey while it has fainted
    void init(const Ref<Tamling>& creature);       // null: an empty tile
    const Ref<Tamling>& tamling() const { return tamling_; }

private:
    void show() override;
    const bool showDead_;
    const Ref<LevelBadge> level_;
    Ref<Tamling> tamling_;
};

// The same, 44 x 43. It can also show the next evolution.
class UIFightResultsTamlingAvatar : public AvatarTile {
public:
    UIFightResultsTamlingAvatar();
    void init(const Ref<Tamling>& creature);
    bool showLevel = true, showDead = true;
    bool useNextEvo = false;  // shows the next evolution instead
    bool useEvoName = false;  // the tooltip names the evolution

private:
    void show() override;
    bool grown() const;  // has no further evolution
    const Ref<LevelBadge> level_;
    Ref<Tamling> tamling_;
};

// A creature of which only the picture is known.
class UISimpleTamlingButton : public AvatarTile {
public:
    explicit UISimpleTamlingButton(int size = 40);
    void init(std::string avatar) { avatar_ = std::move(avatar); }  // or "unknown"

private:
    void show() override { setPortrait(avatar_); }
    std::string avatar_;
};

// A friend, 65 x 65.
class FriendAvatar : public AvatarTile {
public:
    explicit FriendAvatar(bool fullName = true);   // false: the tooltip has only the first name
    void init(const Ref<TamlingsFriend>& person);  // null: an empty tile

private:
    void show() override;
    const bool fullName_;
    Ref<TamlingsFriend> friend_;
};

}  // namespace tamlings
