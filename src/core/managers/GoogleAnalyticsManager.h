// Counts what players do. Where the device offers no service for it, and before init(), nothing is counted.
#pragma once
#include <cmath>
#include <memory>
#include "core/core.h"

namespace core {

// The device's service for it. This base class is for devices without one.
struct AnalyticsService {
    virtual ~AnalyticsService() = default;
    virtual bool init(const std::string& /*account*/) { return false; }
    virtual void pageview(const std::string& /*path*/) {}
    virtual void event(const std::string& /*category*/, const std::string& /*action*/,
                       const std::string& /*label*/, double /*value: may be NaN*/) {}
    virtual void dispatch() {}  // sends now what waits
};

class GoogleAnalyticsManager {
public:
    static void useService(std::unique_ptr<AnalyticsService> service);
    static void init(const std::string& account);
    static void trackPageview(const std::string& path);
    // A value needs a label.
    static void trackEvent(const std::string& category, const std::string& action,
                           const std::string& label = "", double value = NAN);
    static void dispatch();
};

}  // namespace core
