/*
 * Shows the picture, message and name of a reward and, if asked to, first hands it to
 * processReward(), when the window is made and not when it is seen.
 */
#include "tamlings/ui/popups/RewardPopupNew.h"
#include "core/managers/AssetRetriever.h"
#include "tamlings/data/RewardProcessor.h"
#include "tamlings/remote/paths.h"

namespace tamlings {

constexpr float rewardWide = 391, rewardHigh = 155;

RewardPopupNew::RewardPopupNew(const TamlingsReward& reward, Markup message, bool process)
    : ScreenWindow("Reward", rewardWide, rewardHigh, {.tabWidth = 120}) {
    if (process) processReward(reward);
    frame("ContentBGDark", 10, 51, rewardWide - 20, rewardHigh - 62);
    frame("ContentBGDarker", 18, 69, 56, 59);
    put(make<core::RemotePicture>(core::RemotePicture::Fit{.maxWidth = 50, .maxHeight = 50}), 46, 98)
        ->load(contentPath(reward.smallImage));

    const auto words = paragraph("", 84, 82, 286, 14, Cream, Align::Left);
    words->set(std::move(message));
    words->maxHeight = 42;
    const auto name = text(reward.name, rewardWide - 21, 121, 18, Gold, Align::Right);
    name->maxWidth = 210;
    // Ends 8 to the left of the name: a name 100 wide begins at 270, so the label ends at 262.
    text("Reward:", name->bounds().x - 8, 123, 14, Faint, Align::Right);
}

}  // namespace tamlings
