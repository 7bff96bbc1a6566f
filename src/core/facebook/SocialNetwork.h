// The device's login to the social network. This base class is for devices without one.
#pragma once
#include "core/core.h"

namespace core {

class SocialNetwork : public Object {
public:
    struct Outcome {
        bool success = false, cancelled = false;
        std::string error;
    };
    using Permissions = std::vector<std::string>;

    virtual bool isSupported() const { return false; }
    virtual void init(const std::string& /*appID*/) {}
    virtual bool isSessionOpen() const { return false; }
    virtual std::string accessToken() const { return {}; }
    enum Kind { Read, Publish };
    virtual void openSession(Kind, const Permissions&, Fn<void(const Outcome&)>) {}
    virtual void requestPublishPermissions(const Permissions&, Fn<void(const Outcome&)>) {}
    virtual void requestGraph(const std::string& /*path*/, Fn<void(const Value&)>) {}
    virtual void closeSession() {}  // and forgets the token

    Signal<std::string_view> notice;  // what it tells about itself, for the log
    Signal<const Permissions&> permissionNeeded;
};

}  // namespace core
