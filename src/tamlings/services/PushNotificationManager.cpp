/*
 * Registers the device for push messages and logs what the service says about it. Apart from that
 * there is a second path: init() keeps the player, onPermissionGivenWithToken() sends a new token
 * to the game's server, and a message that opened the game is stored by openedBy() until
 * checkForNotification() hands it out.
 */
#include "tamlings/services/PushNotificationManager.h"
#include <algorithm>
#include "core/console/Console.h"
#include "core/remote/WebCommandManager.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/paths.h"

namespace tamlings {

// The log is open to everybody: it gets neither the token, nor the hardware id, nor what a message says.
static void log(const std::string& line) {
    core::Console::logTrace("[PushNotificationManager] " + escapeHtml(line));
}

PushNotificationManager::PushNotificationManager(Ref<PushService> service) : service_(std::move(service)) {
    // These listeners log the event but not its content; only the reason for a refusal is written
    // out.
    service_->tokenReceived.add(this, [] { log("TOKEN received"); });
    service_->refused.add(this, [](const std::string& why) { log("TOKEN error: " + why); });
    service_->received.add(this, [] { log("Push Received"); });
}
void PushNotificationManager::initPushService() {
    service_->registerDevice();
    log(service_->token().empty() ? "Push TOKEN: not registered" : "Registered for pushes");
}

void PushNotificationManager::init(Ref<TamlingsPlayer> player) {
    // The player doubles as the mark of being initialized. On a device without support it stays
    // null, so init() can run again and tokens are ignored.
    if (initialized()) return;
    log("Initializing");
    log(service_->isSupported() ? "Push Notifications supported" : "Push Notifications not supported");
    if (service_->isSupported()) player_ = std::move(player);
}
void PushNotificationManager::onPermissionGivenWithToken(const std::string& token) {
    log("Permission for Push Notifications has been given");
    if (!player_) return;
    // Only hex digits are kept, in lower case: "<AB12 cd>" becomes "ab12cd". Otherwise one token
    // in two spellings would count as two.
    std::string digits;  // systems write the same token in many ways
    for (const char c : token)
        if (std::isxdigit(static_cast<unsigned char>(c)))
            digits += char(std::tolower(static_cast<unsigned char>(c)));
    auto& known = player_->appleDeviceTokens;
    if (std::ranges::find(known, digits) != known.end()) return;
    // The server gets the token as the system wrote it; the list of known ones gets the digits,
    // since that is what the check above compares.
    core::WebCommandManager::sendCommand(commandPath("/auth/add_apple_device_token", {token}));
    known.push_back(digits);
}
void PushNotificationManager::openedBy(const Value& notification) {
    // An empty notification does not replace one that is waiting, but a newer one with content
    // does.
    if (notification.size()) stored_ = notification;
}
bool PushNotificationManager::checkForNotification() {
    // Taken out before it is emitted, so each is told once, and a listener that stores another one
    // does not lose it.
    const Value notification = std::exchange(stored_, {});
    if (notification.isNull()) return false;
    onNotification.emit(notification);
    return true;
}

}  // namespace tamlings
