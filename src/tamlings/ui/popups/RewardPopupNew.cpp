#include "tamlings/ui/popups/RewardPopupNew.h"
#include "core/managers/AssetRetriever.h"
#include "tamlings/data/RewardProcessor.h"
#include "tamlings/remote/paths.h"

namespace tamlings {

RewardPopupNew::RewardPopupNew(const TamlingsReward& reward, std::string message, bool process) {
    constexpr float width = 391, height = 155;
    if (process) processReward(reward);
    corner(-195, -77);
    tab("ButtonBGDarkGreen", 6, 120, "Reward");
    face->frame("ButtonBGDarkLightBlue3Corner", 0, 40, width, height - 40);
    face->frame("ContentBGDark", 10, 51, width - 20, height - 62);
    face->frame("ContentBGDarker", 18, 68, 58, 62);
    face->put(make<core::RemotePicture>(core::RemotePicture::Fit{.maxWidth = 50, .maxHeight = 50}), 47, 99)
        ->load(contentPath(reward.smallImage));

    const auto words = face->paragraph(std::move(message), 88, 82, 280, 14, core::Cream, Align::Left);
    words->maxHeight = 44;
    const auto name = face->text(reward.name, width - 21, 121, 18, core::Gold, Align::Right);
    name->maxWidth = 210;
    face->text("Reward:", name->bounds().x - 8, 122, 14, 0xffc9eef9, Align::Right);
    cross(width - 14, 31);
}

}  // namespace tamlings
