// Keeps something off for as long as its Hold lives. Nothing has to be turned on again, so nothing stays off
// when a script breaks off: its Holds end with it.
//
//   enum : uint32_t { Input = 1, Picture = 2 };
//   const auto still = holds.hold(Input | Picture);   // ends with the Ref
//   if (!holds.held(Picture)) render();
//
// Of any part of the display tree one can hold the clicks:
//   const auto still = holdClicks(stage);
#pragma once
#include "core/core.h"

namespace core {

using Hold = Ref<Object>;  // nullptr: holds nothing

class Holds {
public:
    [[nodiscard]] Hold hold(uint32_t what = 1);  // bits
    bool held(uint32_t what = ~0u) const;        // any of these, by anybody
    Signal<>& changed() const { return all_->changed; }

private:
    struct One;
    struct All : Object {
        std::vector<One*> holds;
        Signal<> changed;
    };
    const Ref<All> all_ = make<All>();
};

// Until the last of these Holds has gone, the part takes no clicks, and lets none through to what lies behind
// it. A button is disabled meanwhile.
[[nodiscard]] Hold holdClicks(Container* part);

}  // namespace core
