// The game's text button. Its colour tells what it does: green goes on, red ends or removes.
//   auto buy = put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 120, 40, "Buy"), 20, 100);
//   buy->on(Click, this, [this] { purchase(); });
//   buy->label->text = "Sold out";
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class UILabelButtonNew : public core::UIBitmapButton {
public:
    enum Type : uint8_t {
        BLUE,                  // invites friends
        LIGHT_GREEN,           // goes ahead: accept, travel, buy
        DARK_GREEN,            // uses an item
        LIGHT_BLUE,            // a minor choice
        DARK_LIGHT_BLUE,       // okay, continue, done
        FACEBOOK,              // shares with the social network, or costs money
        CAPTURE,               // leaves a fight's results
        RED,                   // cancels, removes, joins a fight
        DARK_GREEN_NO_CORNER,  // saves; stands flush below a panel
        ORANGE,
        GAME_CENTER
    };
    UILabelButtonNew(Type type, int width, int height, std::string label, float fontSize = 16);
    void setType(Type type);
    void setSize(int width, int height);

    const Ref<core::Text> label;  // shrinks to fit
    bool inverted = false;        // swaps the colours of letters and outline

protected:
    void look(State state) override;

private:
    void draw();
    Type type_;
    int width_, height_;
};

}  // namespace tamlings
