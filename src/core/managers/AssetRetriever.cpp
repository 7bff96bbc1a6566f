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
constexpr size_t most = 80u << 20;     // bytes of pictures that are kept: beyond that the oldest go

struct Loaded {
    enum { Coming, Here, Missing } state = Coming;
    int tries = 0;        // since somebody has asked
    double soonest = 0;   // that the server is asked again, if somebody else wants it
    double again = 0;     // and if somebody has to do without
    double pause = 30;    // until then, after a refusal: twice as long each time
    bool coarse = false;  // no large screen showed the game when it was asked for
    Weak<const Bitmap> picture;
    Ref<const Bitmap> kept;  // the same; without it the picture lives only as long as others hold it
    double asked = 0;        // when somebody wanted it last
    Signal<Ref<const Bitmap>> done;
    Signal<Ref<const Bitmap>> late;  // of those who had to do without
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
        every(this, 1, [this] { askAgain(); });
    }
    Loaded& ask(const std::string& url) {
        const auto [i, isNew] = all_.try_emplace(url);
        Loaded& l = i->second;
        l.asked = gameTime();
        const bool outgrown = l.coarse && !inDoubleSize(url).empty();  // the window lies on a large one now
        const bool gone = l.state == Loaded::Here && (!l.picture || outgrown);
        const bool mayCome = l.state == Loaded::Missing && gameTime() >= l.soonest;
        if (isNew || gone || mayCome) {
            l.tries = 0;
            begin(url, l);
        }
        return l;
    }
    // What nobody waits for any more is left out: whoever has gone on wants the pictures of where they are.
    void loadNext() {
        for (; running_ < together && !waiting_.empty(); waiting_.pop_front()) {
            const std::string& url = waiting_.front();
            if (all_[url].done.empty() && all_[url].late.empty()) {
                all_.erase(url);
                continue;
            }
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
        l.state = Loaded::Coming;
        l.coarse = !Bitmap::finerOnes;
        waiting_.push_back(url);
    }
    // What could not be had, and somebody still misses.
    void askAgain() {
        for (auto& [url, l] : all_) {
            if (l.state != Loaded::Missing || gameTime() < l.again) continue;
            l.late.remove(nullptr);  // who has gone
            if (!l.late.empty()) begin(url, l);
        }
        loadNext();
    }
    void load(const std::string& url, const std::string& finerUrl) {
        const bool finer = !finerUrl.empty();
        http(this, {.url = finer ? finerUrl : url, .limit = longest}, [this, url, finer](HttpReply& r) {
            if (finer && r.refused()) return load(url, "");
            --running_;
            loadNext();
            if (!r.ok()) return fail(url, r);
            decodePicture(this, std::move(r.body), url, [this, url, finer](Ref<Bitmap> b) {
                if (b && finer) b = Bitmap::halfOf(b);
                const bool fits = b && b->width() <= largest && b->height() <= largest;
                if (!fits) return miss(all_[url], true);
                settle(all_[url], b);
            });
        });
    }
    void fail(const std::string& url, const HttpReply& r) {
        Console::logError("Failed to download: " +
                          escapeHtml(url + " " + (r.error.empty() ? std::to_string(r.status) : r.error)));
        if (r.refused()) return miss(all_[url], true);
        if (const int n = ++all_[url].tries; n < 4)  // after 1, 3 and 6 seconds
            return void(after(this, n, [this, url] {
                waiting_.push_back(url);
                loadNext();
            }));
        miss(all_[url], false);
    }
    // Refused: the server has none, or something else by this name. It may be out of order.
    void miss(Loaded& l, bool refused) {
        l.soonest = gameTime() + (refused ? 30 : 0);
        l.again = gameTime() + (refused ? l.pause : 10);
        if (refused) l.pause *= 2;
        settle(l, nullptr);
    }
    void settle(Loaded& l, const Ref<const Bitmap>& b) {
        const bool back = b && l.again > 0;
        l.state = b ? Loaded::Here : Loaded::Missing;
        l.picture = b;
        l.kept = b;
        l.done.emit(b);
        if (b) {
            l.again = 0;
            l.late.emit(b);
            l.late.removeAll();
        }
        if (back)  // so may be the others
            for (auto& [url, other] : all_) other.again = std::min(other.again, gameTime());
        tidy();
    }
    void tidy() {
        const auto size = [](const Loaded* l) {
            const size_t own = size_t(l->kept->width()) * size_t(l->kept->height()) * 4;
            return l->kept->finer() ? 5 * own : own;
        };
        std::vector<Loaded*> kept;
        size_t sum = 0;
        for (auto& [url, l] : all_)
            if (l.kept) {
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
    const auto answer = [&l, owner, done = std::move(done)](const Ref<const Bitmap>& b) {
        if (!b) {
            l.late.remove(owner);
            l.late.add(owner, done);
        }
        done(b);
    };
    if (l.state != Loaded::Coming) return answer(l.picture.lock());
    l.done.once(owner, answer);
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
        if (fit.fadeIn && stage()) tweenFrom(picture_, 0.3, {.alpha = 0});
    }
    settled.emit();
}

}  // namespace core
