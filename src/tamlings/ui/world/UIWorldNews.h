// News: the button at the left edge, and the window that tells one of them.
#pragma once
#include "core/managers/AssetRetriever.h"
#include "core/ui/buttons/UIBitmapButton.h"
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/data/TamlianNews.h"
#include "tamlings/ui/world/WorldUI.h"

namespace tamlings {

class UIWorldNews : public WorldUI {  // where there is a button to show: TamlingsGlobals::newsButtonInfo
public:
    UIWorldNews();

private:
    void init();
    const Ref<core::UIBitmapButton> button_;
    const Ref<core::RemotePicture> picture_;
};

class UIWorldNewsPopup : public core::PopupWindow {
public:
    explicit UIWorldNewsPopup(const TamlianNewsItem& news);

private:
    void onAdded() override;
    void act() const;
    const TamlianNewsItem news_;
};

}  // namespace tamlings
