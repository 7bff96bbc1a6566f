// A card that opens while the pointer is over an object, and stays open while the pointer is inside it, so it
// can have buttons.
//   hoverCard(*tile, {28, 0}, [who] { return neighbourCard(who); });
// The card has its origin at that point of the object, and stays on the screen. Only one is open at a time.
// With a delay it opens only if the pointer stays.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

void hoverCard(DisplayObject& thing, Point at, Fn<Ref<DisplayObject>()> build,  // null: no card
               double delay = 0);
bool hasHoverCard(const Container& around);  // a card is open for something in it
void closeHoverCard();
void closeHoverCardOf(const DisplayObject& thing);

}  // namespace tamlings
