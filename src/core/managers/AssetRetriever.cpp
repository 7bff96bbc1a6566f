#include "core/managers/AssetRetriever.h"
#include <algorithm>
#include <cmath>
#include <deque>
#include <unordered_map>
#include "core/console/Console.h"
#include "core/data/GameGlobals.h"
#include "platform/base/bound.h"

namespace core {
namespace {

constexpr size_t longest = 16u << 20;  // bytes of a download
constexpr int largest = 4096;          // pixels a side
constexpr int together = 12;           // downloads at a time: more only wait for each other
constexpr int patience = 4;            // tries; then whoever waits is told that it cannot be had now
constexpr size_t most = 24u << 20;     // bytes of pictures that are kept for those who come back soon

struct Loaded {
    enum { Coming, Here, Missing } state = Coming;
    bool underWay = false;
    int failures = 0;  // in a row
    double again = 0;  // when it is asked for once more, if somebody still wants it; 0: not at all
    double asked = 0;  // when somebody wanted it last
    Weak<const Bitmap> picture;
    Ref<const Bitmap> kept;  // the same; without it the picture lives only as long as others hold it
    Signal<Ref<const Bitmap>> seekers;
};

// "cdn/game/assets/npc/guard@2x.png"; empty if the server has none, or the screen needs none.
std::string inDoubleSize(std::string url) {
    const std::string_view path = std::string_view(url).substr(
        url.starts_with(GameGlobals::cdnURL) ? GameGlobals::cdnURL.size() : url.size());
    const auto& folders = AssetRetriever::doubleSize;
    const auto holds = [path](const std::string& folder) { return path.starts_with(folder); };
    const size_t end = url.rfind('.');
    if (!Bitmap::finerOnes || end == url.npos || std::none_of(folders.begin(), folders.end(), holds))
        return {};
    return url.insert(end, "@2x");
}

// Lives as long as the program's App.
class Loader : public Object, Bound {
public:
    Loader() : Bound(&app()) {
        app().frame.add(this, [this] {
            if (std::exchange(large_, Bitmap::finerOnes) != Bitmap::finerOnes) changeSize();
        });
        every(this, 0.25, [this] { askAgain(); });
    }
    Loaded& ask(const std::string& url) {
        Loaded& l = all_[url];
        l.asked = gameTime();
        if (l.state == Loaded::Here && !l.picture) {
            l.state = Loaded::Coming;
            l.again = 0;
        }
        if (l.state == Loaded::Coming && !l.again) begin(url, l);
        if (l.state == Loaded::Missing && l.seekers.empty()) l.again = std::min(l.again, gameTime() + 30);
        return l;
    }
    // What nobody waits for any more is left out: whoever has gone on wants the pictures of where they are.
    void loadNext() {
        for (; running_ < together && !waiting_.empty(); waiting_.pop_front()) {
            const std::string& url = waiting_.front();
            Loaded& l = all_[url];
            l.underWay = !l.seekers.empty();
            if (!l.underWay) continue;
            ++running_;
            load(url, inDoubleSize(url));
        }
    }
    Ref<const Bitmap> loaded(const std::string& url) {
        const auto i = all_.find(url);
        if (i == all_.end()) return nullptr;
        i->second.asked = gameTime();
        return i->second.picture.lock();
    }

private:
    void begin(const std::string& url, Loaded& l) {
        l.again = 0;
        if (!std::exchange(l.underWay, true)) waiting_.push_back(url);
    }
    void askAgain() {
        for (auto i = all_.begin(); i != all_.end();) {
            Loaded& l = i->second;
            const bool due = l.again && gameTime() >= l.again;
            if (due && l.seekers.empty() && !l.picture) {
                i = all_.erase(i);
                continue;
            }
            if (due) begin(i->first, l);
            ++i;
        }
        loadNext();
    }
    // The window has come to a large screen, or has left it.
    void changeSize() {
        for (auto& [url, l] : all_) {
            l.kept = nullptr;
            if (l.state == Loaded::Here && !inDoubleSize(url).empty()) begin(url, l);
        }
    }
    void load(const std::string& url, const std::string& finerUrl) {
        const bool finer = !finerUrl.empty();
        http(this, {.url = finer ? finerUrl : url, .limit = longest}, [this, url, finer](HttpReply& r) {
            if (finer && r.refused()) return load(url, "");
            --running_;
            loadNext();
            if (!r.ok()) {
                Console::logError(
                    "Failed to download: " +
                    escapeHtml(url + " " + (r.error.empty() ? std::to_string(r.status) : r.error)));
                return fail(all_[url], r.refused());
            }
            decodePicture(this, std::move(r.body), url, [this, url, finer](Ref<Bitmap> b) {
                if (b && finer) b = Bitmap::halfOf(b);
                const bool fits = b && b->width() <= largest && b->height() <= largest;
                if (!fits) return fail(all_[url], true);
                all_[url].failures = 0;
                settle(all_[url], b);
            });
        });
    }
    void fail(Loaded& l, bool refused) {
        l.underWay = false;
        l.again = gameTime() + pauseBeforeNextTry(++l.failures, refused);
        if (l.state == Loaded::Coming && (refused || l.failures == patience)) settle(l, nullptr);
    }
    void settle(Loaded& l, const Ref<const Bitmap>& b) {
        l.underWay = false;
        l.state = b ? Loaded::Here : Loaded::Missing;
        l.picture = l.kept = b;
        l.seekers.emit(b);
        tidy();
    }
    // The largest go at once, the others when they have not been asked for the longest time.
    void tidy() {
        std::vector<Loaded*> kept;
        size_t sum = 0;
        const auto size = [](const Loaded* l) {
            const size_t own = size_t(l->kept->width()) * size_t(l->kept->height()) * 4;
            return l->kept->finer() ? 4 * own : own;
        };
        for (auto& [url, l] : all_) {
            if (l.kept && size(&l) > most / 8) l.kept = nullptr;
            if (!l.kept) continue;
            kept.push_back(&l);
            sum += size(&l);
        }
        if (sum <= most) return;
        std::sort(kept.begin(), kept.end(), [](auto* a, auto* b) { return a->asked < b->asked; });
        for (Loaded* l : kept) {
            if (sum <= most) return;
            sum -= size(l);
            l->kept = nullptr;
        }
    }
    void ownerGone() override;
    std::unordered_map<std::string, Loaded> all_;
    std::deque<std::string> waiting_;
    int running_ = 0;
    bool large_ = Bitmap::finerOnes;
};
Ref<Loader> loader;
void Loader::ownerGone() { loader = nullptr; }

// The whole address; empty if it names no picture.
std::string addressOf(std::string_view url) {
    if (url.empty() || url == "/" || url.find("/noURL") != url.npos || url == GameGlobals::cdnURL + "/")
        return {};
    return GameGlobals::addressOf(url);
}

}  // namespace

void AssetRetriever::getImageAsset(std::string_view url, Object* owner, Fn<void(Ref<const Bitmap>)> done) {
    const std::string address = addressOf(url);
    if (address.empty()) return;
    if (!loader) loader = make<Loader>();
    Loaded& l = loader->ask(address);
    l.seekers.remove(owner);
    l.seekers.add(owner, done);
    if (l.state != Loaded::Coming) return done(l.picture.lock());
    loader->loadNext();
}
Ref<const Bitmap> AssetRetriever::loaded(std::string_view url) {
    return loader ? loader->loaded(addressOf(url)) : nullptr;
}

void RemotePicture::load(std::string_view url) {
    removeAll();
    picture_ = nullptr;
    AssetRetriever::getImageAsset(url, this, [this, asked = ++newest_](Ref<const Bitmap> b) {
        if (asked == newest_) show(std::move(b));
    });
}
void RemotePicture::show(Ref<const Bitmap> b) {
    const bool first = !picture_;
    removeAll();
    if (!b && !fit.otherwise.empty()) b = picture(fit.otherwise);
    if (b) {
        const float w = float(b->width()), h = float(b->height());
        float k = 1;
        if (fit.maxWidth > 0) k = std::min(k, fit.maxWidth / w);
        if (fit.maxHeight > 0) k = std::min(k, fit.maxHeight / h);
        picture_ = add(make<Picture>(std::move(b)));
        picture_->scaleX = fit.width > 0 ? fit.width / w : k;
        picture_->scaleY = fit.height > 0 ? fit.height / h : k;
        const float wide = w * picture_->scaleX, high = h * picture_->scaleY;
        picture_->x = -std::floor(std::floor(wide) * fit.at.x);
        picture_->y = -std::floor(std::floor(high) * fit.at.y);
        if (fit.mirrored) {
            picture_->x += wide;
            picture_->scaleX *= -1;
        }
        if (fit.fadeIn && first && stage()) tweenFrom(picture_, 0.3, {.alpha = 0});
    }
    settled.emit();
}

}  // namespace core
