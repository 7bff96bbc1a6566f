// The player's creatures come from the server in pages, those of each element for themselves. A page is asked
// for once, and what is lost comes by itself. It belongs to the owner of its requests.
#pragma once
#include <set>
#include "tamlings/data/Tamling.h"

namespace tamlings {

struct RosterPages {
    // "/training/manage_party/0": that and "/2/dual". Without filters only the page follows.
    std::string command = "/training/manage_party/0";
    bool filters = true;
    std::set<std::pair<int, int>> asked{{0, 0}};  // filter and page; the first comes with the screen's data
    int failures = 0;                             // in a row

    void load(Object* owner, int filter, int page, Fn<void(const Value& creatures)> done);
};

// What an element filter lets pass.
std::vector<Ref<Tamling>> filtered(const std::vector<Ref<Tamling>>& all, int filter);

}  // namespace tamlings
