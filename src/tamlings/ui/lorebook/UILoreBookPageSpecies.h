// A species: a picture on the left page, what is known about it on the right.
#pragma once
#include "tamlings/data/TamlingsSpecies.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/ui/lorebook/paper.h"

namespace tamlings {

class TamlingEvolutionPanel : public PageButton {
public:
    TamlingEvolutionPanel(const TamlingsSpecies::Evolution& evolution, int number);

private:
    void look(State state) override;
    const bool seen_;
    const Ref<Shape> edge_;
    const Ref<core::Panel> about_;
    Ref<core::Text> name_;
};

class UILoreBookPageSpecies : public core::Panel {
public:
    // Opens at the first evolution that the player has seen. place: its number among all species, "3 / 14".
    UILoreBookPageSpecies(const Ref<TamlingsSpecies>& species, std::string place);
    Signal<int> signalStep;  // 1: the next species, -1: the previous one

private:
    void addPicture();
    void addStrengths();
    void show(int evolution);
    const Ref<TamlingsSpecies> species_;
    Ref<ContentPicture> figure_, avatar_;
    Ref<core::Text> name_, story_;
    std::vector<Ref<TamlingEvolutionPanel>> shapes_;
};

}  // namespace tamlings
