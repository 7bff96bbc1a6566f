// Login with the social network. Where there is none, no session is ever open.
//   FacebookAuth::initialize(TamlingsGlobals::appID, edition);
//   FacebookAuth::openSessionReadPermissions(this, [this](const std::string& token) {...});
#pragma once
#include "core/facebook/SocialNetwork.h"

namespace core {

class FacebookAuth {
public:
    static void useNetwork(Ref<SocialNetwork> network);  // the device's; null: there is none

    static void initialize(const std::string& appID,
                           const std::string& appName);  // once; the name is for the log
    static bool isSessionOpen();
    // A cancelled or failed attempt calls nobody; the log tells why.
    using OnToken = Fn<void(const std::string& accessToken)>;
    static void openSessionReadPermissions(Object* owner, OnToken onSuccess);
    static void openSessionWritePermissions(Object* owner, OnToken onSuccess);
    static void getGraphUserInfo(Object* owner, Fn<void(const Value& user)> f);  // "id" and "name"
    static void resetFBState();  // closes the session and forgets its token
};

}  // namespace core
