// Base of the world's scripted scenes, which read from top to bottom:
//   co_await said("harvest");                                           // by the guard, until he is done
//   co_await shown(make<UIPlayer>(UIPlayer::Page::Appearance));         // a popup, until it has gone
//   const Value tamling = co_await answered("/tutorial/award", "...");  // asks until the server agrees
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
    // Asks until the server agrees. Each time that it fails, the player reads why and tries again.
    Wait<Value> answered(const std::string& command, const std::string& failText, bool old = false);

    // The player chooses an appearance in front of the sky, unless they have one. Then the sky fades, and the
    // world stays covered. The music that follows is loaded meanwhile.
    Script getDressed(std::string_view music);
    Script allDressed();  // waits for the clothes of the player and of the guard: nobody is seen without
    // The server gives the player a Tamling, which replaces all others in the game's records. The player
    // names it.
    Script awardTamling(int rank, int gold);
    Script nameTamling();
    // Lets the player press only "Train" in the party bar, and waits until they have left the dojo.
    Script sendToTrain(std::string topic);

    // The guard who leads newcomers. He is in the zone only during the scene.
    using Way = std::vector<core::engine::Cell>;
    void callGuard();  // his pictures are loaded from now on
    Script guardComes(core::engine::Cell from, const Way& way, core::engine::Direction faces);
    Script guardGoes(const Way& way);

    // The view glides to the player, and follows them from then on.
    Script lookAtPlayer(double seconds, Ease ease = Ease::SineInOut);
    // The view starts at another place and glides to the player, while the guard walks up.
    Script meetGuard(Point from, core::engine::Cell guard, Way way, core::engine::Direction guardFaces);

    // The player's edition. An account of the other edition can be opened from this one.
    bool inBrindle() const;
    bool inVillage() const;  // of either edition: boats land there

    World& world_;
    Ref<AvatarEntity> guard_;
};

}  // namespace tamlings
