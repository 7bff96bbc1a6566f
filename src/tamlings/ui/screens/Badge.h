// A red mark with a number or "!" on the corner of something that has news. Its middle is its origin.
//   news->put(make<Badge>([=] { return std::to_string(unread()); }), 40, 4);   // "" and "0": there is none
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class Badge : public core::Panel {
public:
    explicit Badge(Fn<std::string()> words);

protected:
    void paint(Recorder& recorder) override;

private:
    const Fn<std::string()> says_;
    const Ref<Container> mark_;
    const Ref<core::Text> words_;
};

}  // namespace tamlings
