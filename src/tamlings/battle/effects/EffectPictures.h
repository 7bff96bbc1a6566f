// The pictures of an effect's package, by their names without an ending.
#pragma once
#include <map>
#include <string>
#include "tamlings/battle/effects/Particle.h"

namespace tamlings::battle {

class EffectPictures : public Object {
public:
    // Fetches these files. One that the server refuses, or that is no picture, is a small red square.
    void load(const std::string& folder, const std::string& revision, const Value& files);
    bool loading() const { return !waiting_.empty() || coming_; }
    Signal<> loaded;  // all that can be had
    // The pictures of all moves of two teams take 130 MB, their files a fifteenth of that. So large ones are
    // unpacked only while their effect is queued or plays.
    void unpack();
    bool unpacking() const { return unpacking_; }
    void pack();

    // A name that the package does not have gives a violet square, and a line in the log. The dark twin's are
    // named like the others, with "Dark" before it.
    Ref<const Bitmap> getAsset(std::string_view name, bool dark = false) const;
    Ref<const KindPictures> of(const Kind& kind, bool dark) const;  // the same for all casts
    std::map<std::string, Ref<const Bitmap>, std::less<>> all;

private:
    Ref<const Bitmap> find(std::string_view name, bool dark) const;
    void loadNext();
    std::string addressOf(const std::string& file) const;
    void fetch(const std::string& file);
    void take(const std::string& file, std::string bytes);
    void decode(const std::string& file);
    void keep(const std::string& file, Ref<const Bitmap> b);
    void arrived();
    std::string folder_, revision_;
    std::vector<std::string> waiting_;
    int coming_ = 0, failures_ = 0;
    std::map<std::string, std::string> packed_;  // files, by their names
    int unpacking_ = 0;
    bool unpacked_ = false;
    mutable std::map<std::pair<const Kind*, bool>, Ref<const KindPictures>> sheets_;
};

// Names of packages and files go into addresses: nothing in them may lead elsewhere.
bool isPlainName(std::string_view name);

}  // namespace tamlings::battle
