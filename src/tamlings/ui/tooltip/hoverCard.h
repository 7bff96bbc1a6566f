// A card that opens while the pointer is over something, and stays while the pointer goes into the card: it
// may have buttons.
//   hoverCard(*tile, {28, 0}, [who] { return make<NeighbourCard>(who); });
// The card's origin lies at that point of the thing; it comes from there, and keeps within the screen. There
// is one at a time. With a delay it opens only when the pointer stays.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

void hoverCard(DisplayObject& thing, Point at, Fn<Ref<DisplayObject>()> build,  // no card: nothing opens
               double delay = 0);
void closeHoverCard();
void closeHoverCardOf(const DisplayObject& thing);

}  // namespace tamlings
