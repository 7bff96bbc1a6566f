// A login account kept on this device.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class TamlingsAccount : public Object {
public:
    explicit TamlingsAccount(const Value& stored) { read(stored); }
    void read(const Value& stored);
    Value asObject() const;  // as it is stored, password included: only for the secret store

    std::string uid, password;  // with the server
    std::string token;          // instead of both, from the game service; such accounts are not stored
    std::string game;           // its edition
    std::string name;
    int32_t level = 0;                                    // the player's rank; 0: still in the tutorial
    std::string facebookUid, gameCenterId, googlePlayId;  // "": not linked
    std::string deviceId;
    uint32_t slot = 0;         // in the chooser
    bool disabled = false;     // deleted on this device
    Ref<const Bitmap> avatar;  // the portrait; stored apart
};

}  // namespace tamlings
