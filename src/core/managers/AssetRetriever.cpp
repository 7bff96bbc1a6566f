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
constexpr int patience = 4;            // tries; then those who wait are told that it cannot be had now
constexpr size_t most = 24u << 20;     // bytes of pictures that are kept although nothing shows them

struct Entry {  // what is known of one address
    enum { Coming, Here, Missing } state = Coming;
    bool underWay = false;  // or waits for its turn
    int request = 0;        // its download
    float arrived = 0;      // its share that has come
    int failures = 0;       // in a row
    double again = 0;       // when it is asked for once more, if somebody still wants it; 0: not at all
    double asked = 0;       // when somebody wanted it last
    Weak<const Bitmap> picture;
    // The same. Without it the picture lives only as long as others hold it, and then comes from its file on
    // the disk.
    Ref<const Bitmap> kept;
    Signal<Ref<const Bitmap>> seekers;  // all who have asked, as long as they live
};

// "cdn/game/assets/npc/guard@2x.png"; empty if the server has none, or the screen needs none.
std::string inDoubleSize(std::string url) {
    const std::string_view path = std::string_view(url).substr(
        url.starts_with(GameGlobals::cdnURL) ? GameGlobals::cdnURL.size() : url.size());
    const auto& folders = AssetRetriever::doubleSize;
    const auto holds = [path](const std::string& folder) { return path.starts_with(folder); };
    const size_t end = url.find_last_of("./");
    const bool named = end != url.npos && url[end] == '.';  // else the last dot is one of the server's name
    if (!Bitmap::useFiner || !named || std::none_of(folders.begin(), folders.end(), holds)) return {};
    return url.insert(end, "@2x");
}

// Lives as long as the program's App.
class Loader : public Object, Bound {
public:
    Loader() : Bound(&app()) {
        app().frame.add(this, [this] {
            if (large_ == Bitmap::useFiner) return;
            large_ = Bitmap::useFiner;
            changeSize();
        });
        every(this, 0.25, [this] { askAgain(); });
    }
    Entry& ask(const std::string& url) {
        Entry& entry = all_[url];
        entry.asked = gameTime();
        if (entry.state == Entry::Here && !entry.picture) {
            entry.state = Entry::Coming;
            entry.again = 0;
        }
        if (entry.state == Entry::Coming && !entry.again) begin(url, entry);
        // A screen that is opened anew need not wait as long as the last one would have had to.
        if (entry.state == Entry::Missing && entry.seekers.empty())
            entry.again = std::min(entry.again, gameTime() + 30);
        return entry;
    }
    // Leaves out what nobody waits for any more: a player who has moved on needs the pictures of the new
    // place.
    void loadNext() {
        for (; running_ < together && !waiting_.empty(); waiting_.pop_front()) {
            const std::string& url = waiting_.front();
            Entry& entry = all_[url];
            entry.underWay = !entry.seekers.empty();
            if (!entry.underWay) {
                if (entry.state == Entry::Missing) all_.erase(url);  // it has no time for another try
                continue;
            }
            ++running_;
            load(url, inDoubleSize(url));
        }
    }
    Ref<const Bitmap> loaded(const std::string& url) {
        const auto found = all_.find(url);
        if (found == all_.end()) return nullptr;
        found->second.asked = gameTime();
        return found->second.picture.lock();
    }
    float arrived(const std::string& url) {
        const auto found = all_.find(url);
        if (found == all_.end()) return 0;
        Entry& entry = found->second;
        const HttpProgress now = httpProgress(entry.request);  // nothing while the picture is decoded
        if (now.total) entry.arrived = std::min(float(now.got) / float(now.total), 1.f);
        return entry.arrived;
    }
    void giveUp(const std::string& url) {
        const auto found = all_.find(url);
        if (found == all_.end()) return;
        const int request = found->second.request;
        const bool waited = std::erase(waiting_, url) > 0;
        if (!request && !waited) return;  // it has come or failed
        if (request) {
            cancelHttp(request);
            --running_;
        }
        all_.erase(found);
        loadNext();
    }
    size_t arriving() const {
        size_t bytes = 0;
        for (auto& [url, entry] : all_)
            if (entry.underWay) bytes += httpProgress(entry.request).got;
        return bytes;
    }

private:
    void begin(const std::string& url, Entry& entry) {
        entry.again = 0;
        if (!entry.underWay) waiting_.push_back(url);
        entry.underWay = true;
    }
    void askAgain() {
        for (auto next = all_.begin(); next != all_.end();) {
            Entry& entry = next->second;
            const bool due = entry.again && gameTime() >= entry.again;
            if (due && entry.seekers.empty() && !entry.picture) {
                next = all_.erase(next);
                continue;
            }
            if (due) begin(next->first, entry);
            ++next;
        }
        loadNext();
    }
    // The window has come to a large screen, or has left it.
    void changeSize() {
        for (auto& [url, entry] : all_) {
            entry.kept = nullptr;
            if (entry.state == Entry::Here && !inDoubleSize(url).empty()) begin(url, entry);
        }
    }
    void load(const std::string& url, const std::string& finerUrl) {
        const bool finer = !finerUrl.empty();
        const std::string address = finer ? finerUrl : url;
        HttpRequest request{.url = address, .limit = longest, .keep = true};
        all_[url].arrived = 0;
        all_[url].request = http(this, std::move(request), [=, this](HttpReply& reply) {
            all_[url].request = 0;
            if (finer && reply.refused()) return load(url, "");
            --running_;
            loadNext();
            if (!reply.ok()) return fail(url, reply.error, reply.refused());
            decodePicture(this, std::move(reply.body), url, [=, this](Ref<Bitmap> picture) {
                if (picture && finer) picture = Bitmap::halfOf(picture);
                const bool fits = picture && picture->width() <= largest && picture->height() <= largest;
                if (!fits) {
                    forgetKept(address);
                    Console::log("Null BitmapData for " + escapeHtml(url));
                    return fail(url, "no picture", true);
                }
                all_[url].failures = 0;
                settle(all_[url], picture);
            });
        });
    }
    void fail(const std::string& url, const std::string& why, bool refused) {
        Console::logError("Failed to download: " + escapeHtml(url + " " + why));
        Entry& entry = all_[url];
        entry.underWay = false;
        ++entry.failures;
        entry.again = gameTime() + pauseBeforeNextTry(entry.failures, refused);
        if (entry.state == Entry::Coming && (refused || entry.failures == patience)) settle(entry, nullptr);
    }
    void settle(Entry& entry, const Ref<const Bitmap>& picture) {
        entry.underWay = false;
        entry.state = picture ? Entry::Here : Entry::Missing;
        entry.picture = entry.kept = picture;
        entry.seekers.emit(picture);
        tidy();
    }
    // The largest are not kept at all; of the others those go first that were asked for the longest time ago.
    void tidy() {
        std::vector<Entry*> kept;
        size_t sum = 0;
        const auto size = [](const Entry* entry) {
            const size_t own = size_t(entry->kept->width()) * size_t(entry->kept->height()) * 4;
            return entry->kept->finer() ? 4 * own : own;
        };
        for (auto& [url, entry] : all_) {
            if (entry.kept && size(&entry) > most / 8) entry.kept = nullptr;
            if (!entry.kept) continue;
            kept.push_back(&entry);
            sum += size(&entry);
        }
        if (sum <= most) return;
        std::sort(kept.begin(), kept.end(), [](auto* a, auto* b) { return a->asked < b->asked; });
        for (Entry* entry : kept) {
            if (sum <= most) return;
            sum -= size(entry);
            entry->kept = nullptr;
        }
    }
    void ownerGone() override;
    std::unordered_map<std::string, Entry> all_;
    std::deque<std::string> waiting_;
    int running_ = 0;
    bool large_ = Bitmap::useFiner;
};
Ref<Loader> loader;
void Loader::ownerGone() { loader = nullptr; }

// The whole address; empty if it names no picture.
std::string pictureAddress(std::string_view url) {
    const bool picture = GameGlobals::namesFile(url) && url != GameGlobals::cdnURL + "/";
    return picture ? GameGlobals::addressOf(url) : "";
}

}  // namespace

void AssetRetriever::getImageAsset(std::string_view url, Object* owner, Fn<void(Ref<const Bitmap>)> done) {
    const std::string address = pictureAddress(url);
    if (address.empty()) return;
    if (!loader) loader = make<Loader>();
    Entry& entry = loader->ask(address);
    const Ref<const Bitmap> here = entry.picture.lock();  // perhaps only the owner's last request holds it
    entry.seekers.remove(owner);
    entry.seekers.add(owner, done);
    if (entry.state != Entry::Coming) return done(here);
    loader->loadNext();
}
Ref<const Bitmap> AssetRetriever::loaded(std::string_view url) {
    return loader ? loader->loaded(pictureAddress(url)) : nullptr;
}
float AssetRetriever::arrived(std::string_view url) {
    return loader ? loader->arrived(pictureAddress(url)) : 0;
}
void AssetRetriever::giveUp(std::string_view url) {
    if (loader) loader->giveUp(pictureAddress(url));
}
size_t AssetRetriever::arriving() { return loader ? loader->arriving() : 0; }

bool Patience::over() {
    const size_t now = AssetRetriever::arriving();
    if (std::exchange(arrived_, now) != now) since_ = gameTime();
    return gameTime() > since_ + 25;
}

void RemotePicture::load(std::string_view url) {
    removeAll();
    picture_ = nullptr;
    AssetRetriever::getImageAsset(url, this, [this, asked = ++newest_](Ref<const Bitmap> bitmap) {
        if (asked == newest_) show(std::move(bitmap));
    });
}
void RemotePicture::show(Ref<const Bitmap> bitmap) {
    const bool first = !picture_;
    removeAll();
    if (!bitmap && !fit.otherwise.empty()) bitmap = picture(fit.otherwise);
    if (bitmap) {
        const float width = float(bitmap->width()), height = float(bitmap->height());
        float scale = 1;
        if (fit.maxWidth > 0) scale = std::min(scale, fit.maxWidth / width);
        if (fit.maxHeight > 0) scale = std::min(scale, fit.maxHeight / height);
        picture_ = add(make<Picture>(std::move(bitmap)));
        picture_->scaleX = fit.width > 0 ? fit.width / width : scale;
        picture_->scaleY = fit.height > 0 ? fit.height / height : scale;
        const float wide = width * picture_->scaleX, high = height * picture_->scaleY;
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
