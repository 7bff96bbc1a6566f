// Login with the social network. Where there is none, no session is ever open.
//   FacebookAuth::initialize(TamlingsGlobals::appID, edition);
//   FacebookAuth::openSessionReadPermissions(this, [this](const std::string& token) {...});
#pragma once
#include "core/facebook/SocialNetwork.h"

namespace core {

class FacebookAuth {
public:
    static void useNetwork(Ref<SocialNetwork> network);  // the device's; null: there is none

    static bool isSupported();  // by this device

    // Once. The name is for the log.
    static void initialize(const std::string& appID, const std::string& appName);
    static bool isSessionOpen();
    static std::string accessToken();  // of the open session
    using OnToken = Fn<void(const std::string& accessToken)>;
    using OnFail = Fn<void(bool cancelled)>;  // by the player; the log says why
    static void openSessionReadPermissions(Object* owner, OnToken onSuccess, OnFail onFail = nullptr);
    static void openSessionWritePermissions(Object* owner, OnToken onSuccess, OnFail onFail = nullptr);
    static void getGraphUserInfo(Object* owner, Fn<void(const Value& user)> done);  // "id" and "name"
    static void resetFBState();  // closes the session and forgets its token
};

}  // namespace core
