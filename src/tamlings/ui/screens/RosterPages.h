// Loads the player's creatures from the server page by page, for each element filter. It asks for a page only
// once, and tries again by itself after a failure. Its requests end with their owner.
#pragma once
#include <set>
#include "tamlings/data/Tamling.h"

namespace tamlings {

struct RosterPages {
    // Page and filter are appended: "/2/dual". Without `filters` it is only the page.
    std::string command = "/training/manage_party/0";
    bool filters = true;
    std::set<std::pair<int, int>> asked{{0, 0}};  // filter and page; the screen has the first one
    int failures = 0;                             // in a row

    void load(Object* owner, int filter, int page, Fn<void(const Value& creatures)> done);
};

// The creatures that match an element filter.
std::vector<Ref<Tamling>> filtered(const std::vector<Ref<Tamling>>& all, int filter);

}  // namespace tamlings
