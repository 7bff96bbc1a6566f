// The game's own types of map decorations, in addition to the engine's: people, tremors, spots to search.
#pragma once

namespace tamlings {

void registerWorldDecorations();

}  // namespace tamlings
