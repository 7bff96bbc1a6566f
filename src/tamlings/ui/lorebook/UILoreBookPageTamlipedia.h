// All species, twelve on two pages. Those that the player has not seen are silhouettes.
#pragma once
#include "tamlings/data/TamlingsSpecies.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/ui/lorebook/paper.h"
#include "tamlings/ui/screens/PagedView.h"

namespace tamlings {

class UILoreBookSpeciesSummary : public core::UIBitmapButton {
public:
    UILoreBookSpeciesSummary();
    void init(const Ref<TamlingsSpecies>& species);

private:
    Ref<TamlingsSpecies> species_;
    const Ref<ContentPicture> figure_, element_;
    const Ref<core::Text> question_, name_;
};

class UILoreBookPageTamlipedia : public core::Panel {
public:
    explicit UILoreBookPageTamlipedia(std::vector<Ref<TamlingsSpecies>> all);
    Signal<const Ref<TamlingsSpecies>&> signalSpecies;  // the player chose one that they have seen

private:
    void addFilters();
    void show(int filter);
    const std::vector<Ref<TamlingsSpecies>> all_;
    Ref<PagedView<UILoreBookSpeciesSummary>> grid_;
};

}  // namespace tamlings
