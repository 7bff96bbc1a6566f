/*
 * Passes login calls on to the device's network, which is at first only offered and comes into use
 * in initialize(); until then no session is open, the token is empty and a login fails at once.
 * Reading and publishing share one function, which asks for the session, logs the outcome and then
 * calls either the success or the failure callback.
 */
#include "core/facebook/FacebookAuth.h"
#include "core/remote/guarded.h"

namespace core {

static Ref<SocialNetwork> offered;  // by the device
static Ref<SocialNetwork> network;  // the same, once it is initialised

void FacebookAuth::useNetwork(Ref<SocialNetwork> device) {
    offered = std::move(device);
    // A new device has to go through initialize() again. Until then logins fail, although
    // isSupported() already answers for the new one.
    network = nullptr;
}

bool FacebookAuth::isSupported() { return offered && offered->isSupported(); }

static void askForPermissions(SocialNetwork::Permissions wanted) {
    // Works on its own copy of the list: {"email", "publish_actions"} shrinks to
    // {"publish_actions"}, while {"email"} alone becomes empty and leads to no request.
    std::erase_if(wanted, [](auto& p) { return p != "publish_actions" && p != "public_profile"; });
    Console::logTrace("onRequirePermission");
    if (wanted.empty()) return;
    network->requestPublishPermissions(wanted, [](const SocialNetwork::Outcome& outcome) {
        if (outcome.success) Console::logTrace("Additional permissions were granted");
    });
}

void FacebookAuth::initialize(const std::string& appID, const std::string& appName) {
    if (network) return Console::logTrace("Facebook already initialized");
    Console::logTrace(std::string("Facebook.isSupported: ") + (isSupported() ? "true" : "false"));
    if (!isSupported()) return;
    // Has to be set before the listeners are added, because askForPermissions() uses it without a
    // check.
    network = offered;
    Console::logTrace("Attempting to init FB App: " + appID + " [" + appName + "]");
    // Both listeners are in place before init(), so that nothing the network reports during that
    // call is missed.
    network->notice.add(network.get(), [](std::string_view text) { Console::logTrace(escapeHtml(text)); });
    network->permissionNeeded.once(network.get(), askForPermissions);
    network->init(appID);
    if (network->isSessionOpen()) Console::logTrace("Session already open");
}
bool FacebookAuth::isSessionOpen() { return network && network->isSessionOpen(); }
std::string FacebookAuth::accessToken() { return network ? network->accessToken() : ""; }

static void open(SocialNetwork::Kind kind, Object* owner, FacebookAuth::OnToken onSuccess,
                 FacebookAuth::OnFail onFail) {
    // Wrapped before the check for a network, so that this early failure reaches the owner in the
    // same way as a later one.
    onFail = guarded(owner, "no access token", std::move(onFail));
    if (!network) {
        Console::logErrorTrace("There is no social network to log in to");
        // False, as the player has cancelled nothing. This call comes before open() returns, so
        // callers must be ready for it.
        if (onFail) onFail(false);
        return;
    }
    const bool read = kind == SocialNetwork::Read;
    const SocialNetwork::Permissions wanted =
        read ? SocialNetwork::Permissions{} : SocialNetwork::Permissions{"publish_actions"};
    const auto onToken = guarded(owner, "access token", std::move(onSuccess));
    // Captures copies, since the answer may come after this function and its parameters are gone.
    network->openSession(kind, wanted, [=](const SocialNetwork::Outcome& outcome) {
        std::string why = "[???] ";
        if (outcome.error == "APPLICATION_TURNED_OFF") why = "[app off] ";
        if (outcome.cancelled) why = "[userCancelled] ";
        if (!read) why.clear();
        if (outcome.success) {
            Console::logTrace(read ? "Opened session with read permissions!"
                                   : "Opened session with publish permissions!");
            if (onToken) onToken(network->accessToken());
        } else {
            const std::string error = escapeHtml(outcome.error);
            Console::logErrorTrace("We were unable to connect with Facebook. " + why +
                                   "Please try again: " + error);
            if (!outcome.cancelled)
                Console::logTrace(std::string("Failed to open ") + (read ? "read" : "pub") +
                                  " session: " + (error.empty() ? "null" : error));
            if (onFail) onFail(outcome.cancelled);
        }
        if (!outcome.cancelled)
            Console::logTrace(std::string(read ? "read" : "pub") + " userCancelled: false");
    });
}
void FacebookAuth::openSessionReadPermissions(Object* owner, OnToken onSuccess, OnFail onFail) {
    open(SocialNetwork::Read, owner, std::move(onSuccess), std::move(onFail));
}
void FacebookAuth::openSessionWritePermissions(Object* owner, OnToken onSuccess, OnFail onFail) {
    open(SocialNetwork::Publish, owner, std::move(onSuccess), std::move(onFail));
}

void FacebookAuth::getGraphUserInfo(Object* owner, Fn<void(const Value&)> done) {
    // Without a network `done` is not called at all, unlike a login, which reports its failure.
    if (network) network->requestGraph("/me", guarded(owner, "/me", std::move(done)));
}
void FacebookAuth::resetFBState() {
    if (network) network->closeSession();
}

}  // namespace core
