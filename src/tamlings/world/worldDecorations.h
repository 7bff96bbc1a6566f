// What the server can change in a zone beside all that the engine knows: people who stand about, tremors,
// places that can be searched or not.
#pragma once

namespace tamlings {

void registerWorldDecorations();

}  // namespace tamlings
