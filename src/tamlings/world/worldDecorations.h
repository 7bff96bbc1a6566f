// The game's own types of map decorations, besides the engine's: people, tremors, spots that can be searched.
#pragma once

namespace tamlings {

void registerWorldDecorations();

}  // namespace tamlings
