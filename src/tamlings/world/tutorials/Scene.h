// Base of the world's scripted scenes, which read from top to bottom:
//   co_await said("harvest");                                    // by the guard, up to the bubble's end
//   co_await shown(make<UIPlayer>(UIPlayer::Page::Appearance));  // a popup, until it has gone
//   const Wait<Value> award = answered("/tutorial/award", "...");
//   const Value tamling = co_await award;  // never fails: the player is asked to try again
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/world/World.h"

namespace tamlings {

class Scene : public Object {
public:
    explicit Scene(World& world) : world_(world) {}

protected:
    Wait<> shown(const Ref<core::PopupWindow>& popup);
    Wait<> said(const std::string& topic, const StagePlace& place = ConversationManager::usual);
    Wait<> said(const TamlingsNPC& who, const std::string& topic, const StagePlace& place);
    // Until the server agrees: the player reads why it did not, and tries again.
    Wait<Value> answered(const std::string& command, const std::string& failText, bool old = false);

    // In front of the sky, a player without an appearance chooses one. Then the sky fades, and the land is
    // covered.
    Script getDressed();
    // The server gives the player a Tamling, which replaces all others that the game knows of; they name it.
    Script awardTamling(int rank, int gold);
    Script nameTamling();
    // The player presses "Train" in the party's bar, and nothing else; until they have left the dojo.
    Script sendToTrain(std::string topic);

    // The guard who leads newcomers about. He belongs to the zone while he is there.
    using Way = std::vector<core::engine::Cell>;
    Script guardComes(core::engine::Cell from, const Way& way, core::engine::Direction faces);
    Script guardGoes(const Way& way);

    // The picture glides to the player, and stays with them.
    Script lookAtPlayer(double seconds, Ease ease = Ease::SineInOut);
    // It opens at another place and comes from there, while the guard comes to the player.
    Script meetGuard(Point from, core::engine::Cell guard, Way way, core::engine::Direction guardFaces);

    // Where the player is. An account of the other edition can be opened from this one.
    bool inBrindle() const;

    World& world_;
    Ref<AvatarEntity> guard_;
};

}  // namespace tamlings
