/*
 * Requests a set of pictures together and tracks which are still coming. Call add() before
 * start(), which requests what the map holds by then; the batch is done when nothing is left or
 * patience runs out.
 */
#include "tamlings/battle/PictureBatch.h"
#include "core/data/GameGlobals.h"
#include "core/managers/AssetRetriever.h"

namespace tamlings::battle {

using core::AssetRetriever;

void PictureBatch::add(const std::string& url, int bytes) {
    if (!core::GameGlobals::namesFile(url)) return;
    pictures_[url] = AssetRetriever::loaded(url);
    // An address that is added twice counts once.
    if (!pictures_[url] && coming_.emplace(url, bytes).second) all_ += bytes;
}
void PictureBatch::start() {
    started_ = true;
    for (const auto& [url, here] : std::map(pictures_))
        AssetRetriever::getImageAsset(url, this, [this, url = url](Ref<const Bitmap> picture) {
            pictures_[url] = std::move(picture);
            coming_.erase(url);
        });
    wait();
}
Script PictureBatch::wait() {
    core::Patience patience;
    co_await until([this, patience]() mutable { return patience.over() || coming_.empty(); });
    coming_.clear();  // the fight goes on without the rest
}
float PictureBatch::progress() const {
    double missing = 0;
    // If all_ is 400 and only a picture of 300 is still coming, half arrived, this gives 1 - 150 /
    // 400 = 0.625.
    for (const auto& [url, bytes] : coming_) missing += bytes * (1 - AssetRetriever::arrived(url));
    return all_ > 0 ? float(1 - missing / all_) : 1;
}

}  // namespace tamlings::battle
