// Messages that reach the player's device while the game does not run. The game registers for them; what
// comes while it runs goes into the log.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class TamlingsPlayer;

// The device's service for it. This base class is for devices without one.
class PushService : public Object {
public:
    virtual bool isSupported() const { return false; }
    virtual void registerDevice() {}
    virtual std::string token() const { return {}; }  // of this device; "": not registered
    virtual std::string hardwareId() const { return {}; }
    Signal<const std::string&> tokenReceived, refused;  // refused: why
    Signal<const Value&> received;
};

class PushNotificationManager : public Object {
public:
    explicit PushNotificationManager(Ref<PushService> service);
    void initPushService();  // registers the device

    // For a service that gives its token to the game's own server, and opens the game by a message. None does
    // so yet.
    void init(Ref<TamlingsPlayer> player);
    bool initialized() const { return bool(player_); }
    void onPermissionGivenWithToken(const std::string& token);
    void openedBy(const Value& notification);  // waits until somebody asks for it:
    bool checkForNotification();               // tells it to onNotification; false: there is none
    Signal<const Value&> onNotification;

private:
    const Ref<PushService> service_;
    Ref<TamlingsPlayer> player_;
    Value stored_;
};

}  // namespace tamlings
