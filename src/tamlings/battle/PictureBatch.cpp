#include "tamlings/battle/PictureBatch.h"
#include "core/managers/AssetRetriever.h"

namespace tamlings::battle {

using core::AssetRetriever;

constexpr int together = 3;
constexpr double patience = 20;  // seconds for one; then the fight goes on without it

void PictureBatch::add(const std::string& url, int bytes) {
    const bool none = url.empty() || url.find("/noURL") != url.npos;
    if (none || AssetRetriever::loaded(url)) return;
    waiting_.push_back({url, bytes});
    all_ += bytes;
}
void PictureBatch::start() {
    started_ = true;
    for (int i = 0; i < together; ++i) next();
}
float PictureBatch::progress() const {
    if (done()) return 1;
    return all_ > 0 ? float(loaded_ / all_) : 0;
}

void PictureBatch::next() {
    if (waiting_.empty()) return;
    const Item item = std::move(waiting_.front());
    waiting_.pop_front();
    ++coming_;
    const auto settle = [this, bytes = item.bytes, over = std::make_shared<bool>()] {
        if (std::exchange(*over, true)) return;  // it came after all
        --coming_;
        loaded_ += bytes;
        next();
    };
    after(this, patience, settle);
    AssetRetriever::getImageAsset(item.url, this, settle);
}

}  // namespace tamlings::battle
