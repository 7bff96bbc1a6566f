// The conversation with a character of the world. There is one at a time.
//   ConversationManager::startConversation(npc);
//   ConversationManager::signalClosed.once(this, [this] { goOn(); });
#pragma once
#include "tamlings/data/TamlingsNPC.h"
#include "tamlings/ui/StagePlace.h"

namespace tamlings {

class ConversationManager {
public:
    static void init(Stage& stage, bool closeOnClickOutside = true);
    static constexpr StagePlace usual{{0.5f, 0}, {86, 140}};
    // It opens with the server's answer to `response`, where "" is a greeting. Does nothing while another
    // bubble is on the stage, even one that is closing.
    static void startConversation(const TamlingsNPC& npc, const std::string& response = {},
                                  const StagePlace& place = usual);
    static void forceClose();
    static const TamlingsNPC* currentNPC();  // null: no conversation
    // Waits for its end. While a scene does so, the player cannot walk away: if there is nothing to choose, a
    // press anywhere ends it.
    static Wait<> ended();

    static inline Signal<> signalDialogPrinted;   // a page has been typed in full
    static inline Signal<> signalChoiceSelected;  // also for "Next"
    static inline Signal<> signalClosed;          // the bubble is gone: another conversation may begin
    static inline bool closeOnClickOutside = false;
};

}  // namespace tamlings
