// A speech bubble: the character's words, typed letter by letter, and the player's possible answers.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/data/TamlingsNPC.h"
#include "tamlings/ui/conversation/Choice.h"

namespace tamlings {

class Bubble : public core::Panel {
public:
    Bubble(const TamlingsNPC& npc, std::string initialResponse);
    const TamlingsNPC npc;
    void close();
    bool endsByPress = false;  // where nothing can be chosen
    Signal<> signalDialogPrinted, signalChoiceSelected, signalClosed;

protected:
    void paint(Recorder& recorder) override;

private:
    Script talk(std::string response);
    Wait<Value> answer(std::string response);  // null if the server refuses
    Script print(std::string page, Value choices);
    Script type(std::string text);
    void clear();

    static constexpr float CONVO_WIDTH = 340, CHOICE_X = 18;
    const Ref<Shape> ground_;
    const Ref<Label> words_;
    std::vector<Ref<Choice>> choices_;
    Signal<std::string> chosen_;
    Script talk_;
    float height_ = 110, drawn_ = 0;
    bool closed_ = false;
};

}  // namespace tamlings
