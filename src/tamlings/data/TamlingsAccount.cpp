/*
 * Carries an account between its fields and a keyed Value. read() and asObject() share their keys,
 * so a key changed in one must change in the other; avatar goes through neither.
 */
#include "tamlings/data/TamlingsAccount.h"

namespace tamlings {

void TamlingsAccount::read(const Value& stored) {
    stored.read("uid", uid);
    stored.read("password", password);
    stored.read("token", token);
    stored.read("game", game);
    stored.read("name", name);
    stored.read("level", level);
    stored.read("facebook_uid", facebookUid);
    stored.read("gamecenter_id", gameCenterId);
    stored.read("googleplay_id", googlePlayId);
    stored.read("device_id", deviceId);
    slot = uint32_t(stored["slot"].toInt());
    stored.read("disabled", disabled);
}

Value TamlingsAccount::asObject() const {
    // An empty text is written as null, so a service that is not linked is stored without a value;
    // token below goes in as it is.
    const auto text = [](const std::string& s) { return s.empty() ? Value() : Value(s); };
    return Value()
        .set("uid", text(uid))
        .set("password", text(password))
        .set("facebook_uid", text(facebookUid))
        .set("game", text(game))
        .set("gamecenter_id", text(gameCenterId))
        .set("googleplay_id", text(googlePlayId))
        .set("name", text(name))
        .set("level", level)
        .set("device_id", text(deviceId))
        .set("slot", int64_t(slot))
        .set("disabled", disabled)
        .set("token", token);
}

}  // namespace tamlings
