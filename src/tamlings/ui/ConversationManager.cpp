/*
 * Keeps a single speech bubble on the stage and passes its signals on through static ones, so
 * listeners need not know the bubble. init() has to come before startConversation(), which does
 * nothing without a stage. The bubble is held weakly here, and every entry point copes with its
 * absence.
 */
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/conversation/Bubble.h"

namespace tamlings {

static Weak<Stage> home;
static Weak<Bubble> bubble;

void ConversationManager::init(Stage& stage, bool closeOnClick) {
    if (home) return;
    home = &stage;
    closeOnClickOutside = closeOnClick;
    stage.on(Press, &stage, [](PointerEvent& event) {
        if (closeOnClickOutside && bubble && !bubble.get()->contains(event.target.get())) forceClose();
    });
}
void ConversationManager::startConversation(const TamlingsNPC& npc, const std::string& response,
                                            const StagePlace& place) {
    if (!home || bubble) return;
    const auto speech = make<Bubble>(npc, response);
    bubble = speech;
    speech->signalDialogPrinted.add(speech.get(), [] { signalDialogPrinted.emit(); });
    speech->signalChoiceSelected.add(speech.get(), [] { signalChoiceSelected.emit(); });
    speech->signalClosed.once(speech.get(), [] {
        // Cleared before the signal goes out, so that a listener may start the next conversation
        // at once; startConversation() would return if it still found a bubble.
        bubble = {};
        signalClosed.emit();
    });
    place.apply(*speech);
    core::StageProxy::resized.add(speech.get(), [speech = speech.get(), place] {
        place.apply(*speech);
        if (speech->alpha == 1)
            speech->scaleX = speech->scaleY = core::StageProxy::scale();  // else it is appearing or vanishing
    });
    home.get()->add(speech);
}
void ConversationManager::forceClose() {
    if (bubble) bubble.get()->close();
}
Wait<> ConversationManager::ended() {
    return {[](Object* owner, Fn<void()> go) {
        // Without a bubble no closing signal would come, so the waiter goes on at once.
        if (!bubble) return go();
        signalClosed.once(owner, go);
        bubble.get()->endsByPress = true;
    }};
}
const TamlingsNPC* ConversationManager::currentNPC() { return bubble ? &bubble.get()->npc : nullptr; }

}  // namespace tamlings
