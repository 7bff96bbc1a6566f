/*
 * Forwards page views and events to a replaceable service, but only after init() has succeeded
 * with it; the default service declines, which turns the calls into nothing.
 */
#include "core/managers/GoogleAnalyticsManager.h"
#include "core/console/Console.h"

namespace core {

static std::unique_ptr<AnalyticsService> service = std::make_unique<AnalyticsService>();
static bool ready = false;

void GoogleAnalyticsManager::useService(std::unique_ptr<AnalyticsService> own) {
    service = std::move(own);
    // The new service has not been initialised yet, so counting stops until the next init().
    ready = false;
}
void GoogleAnalyticsManager::init(const std::string& account) {
    ready = service->init(account);
    Console::logTrace(ready ? "Analytics for " + account : "Error initializing GA tracker: not supported");
}
void GoogleAnalyticsManager::trackPageview(const std::string& path) {
    if (ready) service->pageview(path);
}
void GoogleAnalyticsManager::trackEvent(const std::string& category, const std::string& action,
                                        const std::string& label, double value) {
    // Without a label the value is dropped: an event with label "" and value 5 goes out with NaN.
    if (ready) service->event(category, action, label, label.empty() ? NAN : value);
}
void GoogleAnalyticsManager::dispatch() {
    if (ready) service->dispatch();
}

}  // namespace core
