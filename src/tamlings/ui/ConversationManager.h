// The conversation with somebody of the world; there is one at a time.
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
    // What they say first is the server's answer to `response`, "" being a greeting. While another bubble is
    // there, and be it on its way out, nothing happens.
    static void startConversation(const TamlingsNPC& npc, const std::string& response = {},
                                  const StagePlace& place = usual);
    static void forceClose();
    static const TamlingsNPC* currentNPC();  // none: nobody talks

    static inline Signal<> signalDialogPrinted;   // a page has been typed to its end
    static inline Signal<> signalChoiceSelected;  // "Next" counts, too
    static inline Signal<> signalClosed;          // the bubble has gone; another conversation may begin
    static inline bool closeOnClickOutside = false;
};

}  // namespace tamlings
