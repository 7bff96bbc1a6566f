// The news button at the left edge, and the window with the news.
#pragma once
#include "core/managers/AssetRetriever.h"
#include "core/ui/buttons/UIBitmapButton.h"
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/data/TamlianNews.h"
#include "tamlings/ui/world/WorldUI.h"

namespace tamlings {

class UIWorldNews : public WorldUI {  // only if TamlingsGlobals::newsButtonInfo has a button
public:
    UIWorldNews();
    void show();  // until it is pressed

private:
    const Ref<core::UIBitmapButton> button_;
    const Ref<core::RemotePicture> picture_;
    bool shown_ = false;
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
