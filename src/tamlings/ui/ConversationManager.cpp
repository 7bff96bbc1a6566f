#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/conversation/Bubble.h"

namespace tamlings {

static Weak<Stage> home;
static Weak<Bubble> bubble;

void ConversationManager::init(Stage& stage, bool closeOnClick) {
    if (home) return;
    home = &stage;
    closeOnClickOutside = closeOnClick;
    stage.on(Press, &stage, [](PointerEvent& e) {
        if (closeOnClickOutside && bubble && !bubble.get()->contains(e.target.get())) forceClose();
    });
}
void ConversationManager::startConversation(const TamlingsNPC& npc, const std::string& response,
                                            const StagePlace& place) {
    if (!home || bubble) return;
    const auto b = make<Bubble>(npc, response);
    bubble = b;
    b->signalDialogPrinted.add(b.get(), [] { signalDialogPrinted.emit(); });
    b->signalChoiceSelected.add(b.get(), [] { signalChoiceSelected.emit(); });
    b->signalClosed.once(b.get(), [] {
        bubble = {};
        signalClosed.emit();
    });
    place.apply(*b);
    core::StageProxy::resized.add(b.get(), [b = b.get(), place] {
        place.apply(*b);
        if (b->alpha == 1) b->scaleX = b->scaleY = core::StageProxy::scale();  // else it comes or goes
    });
    home.get()->add(b);
}
void ConversationManager::forceClose() {
    if (bubble) bubble.get()->close();
}
const TamlingsNPC* ConversationManager::currentNPC() { return bubble ? &bubble.get()->npc : nullptr; }

}  // namespace tamlings
