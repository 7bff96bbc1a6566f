#include "tamlings/data/TamlingsSettings.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings {

static constexpr struct {
    const char* name;
    bool start;
} options[] = {{"quality", true}, {"sound", true}, {"music", true}, {"footsteps", false}};

void TamlingsSettings::init() {
    store_.emplace("tamlingsSettings");
    if (!TamlingsGlobals::completedTutorial) store_->clear();
}
bool TamlingsSettings::enabled(Option option) const {
    if (!store_) return false;
    const Value& stored = store_->get(options[option].name);
    return stored.isNull() ? options[option].start : stored.toBool();
}
void TamlingsSettings::enable(Option option, bool on) {
    if (store_) {
        store_->set(options[option].name, on);
        store_->save();  // tells the log when it cannot; the option counts until the end of the game then
    }
    signalUpdated.emit();
}

}  // namespace tamlings
