#include "tamlings/ui/popups/RewardPopupNew.h"
#include "core/managers/AssetRetriever.h"
#include "tamlings/data/RewardProcessor.h"
#include "tamlings/remote/paths.h"

namespace tamlings {

constexpr float rewardWide = 391, rewardHigh = 155;

RewardPopupNew::RewardPopupNew(const TamlingsReward& reward, Markup message, bool process)
    : ScreenWindow("Reward", rewardWide, rewardHigh) {
    if (process) processReward(reward);
    frame("ContentBGDark", 10, 51, rewardWide - 20, rewardHigh - 62);
    frame("ContentBGDarker", 18, 68, 58, 62);
    put(make<core::RemotePicture>(core::RemotePicture::Fit{.maxWidth = 50, .maxHeight = 50}), 47, 99)
        ->load(contentPath(reward.smallImage));

    const auto words = paragraph("", 88, 82, 280, 14, Cream, Align::Left);
    words->set(std::move(message));
    words->maxHeight = 44;
    const auto name = text(reward.name, rewardWide - 21, 121, 18, Gold, Align::Right);
    name->maxWidth = 210;
    text("Reward:", name->bounds().x - 8, 122, 14, Pale, Align::Right);
}

}  // namespace tamlings
