// A red mark with a number or "!", for the corner of something with news. The origin is its middle.
//   news->put(make<Badge>([=] { return std::to_string(unread()); }), 40, 4);   // hidden for "" and "0"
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
