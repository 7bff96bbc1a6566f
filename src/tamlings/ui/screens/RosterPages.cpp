/*
 * Sends one request for each pair of filter and page, and hands the "page" part of the answer to
 * the caller. The set of asked pairs is what stops a second request; a failure takes its pair out
 * again after a pause and calls load() anew.
 */
#include "tamlings/ui/screens/RosterPages.h"
#include "tamlings/remote/send.h"

namespace tamlings {

static std::string wordOf(int filter) {
    if (filter == 0) return "all";
    if (filter == 9) return "dual";
    return std::to_string(filter);
}
void RosterPages::load(Object* owner, int filter, int page, Fn<void(const Value&)> done) {
    // Entered before sending, so a call does nothing while the request is under way, during the
    // pause after a failure, or once the page is there.
    if (!asked.emplace(filter, page).second) return;
    std::string path = command + "/" + std::to_string(page);
    // With the default command, page 2 of filter 9 becomes "/training/manage_party/0/2/dual".
    if (filters) path += "/" + wordOf(filter);
    send(owner, {.path = path,
                 .ok =
                     [this, done](const Value& data) {
                         failures = 0;
                         done(data["page"]);
                     },
                 .failed =
                     [=, this](const Value& refusal) {
                         ++failures;
                         const double pause = pauseBeforeNextTry(failures, !refusal.isNull());
                         after(owner, pause, [=, this] {
                             // Without this the new call would return at its first line.
                             asked.erase({filter, page});
                             load(owner, filter, page, done);
                         });
                     }});
}

std::vector<Ref<Tamling>> filtered(const std::vector<Ref<Tamling>>& all, int filter) {
    std::vector<Ref<Tamling>> some;
    for (auto& creature : all)
        if (passesFilter(filter, creature->element.elementID)) some.push_back(creature);
    return some;
}

}  // namespace tamlings
