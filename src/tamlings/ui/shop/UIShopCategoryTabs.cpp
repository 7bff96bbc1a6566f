#include "tamlings/ui/shop/UIShopCategoryTabs.h"
#include <algorithm>
#include <cmath>

namespace tamlings {

static Ref<core::UIBitmapButton> tabButton(const std::string& label, int width, float fontSize) {
    auto chosen = make<Bitmap>(width, 43);
    chosen->put(*stretched("ButtonBGLightBlue", width, 31), 0, 2);
    const auto arrow = picture("ShopCategorySelectedArrow");
    chosen->put(*arrow, (width - arrow->width()) / 2, 30);
    auto b = make<core::UIBitmapButton>();
    b->setPicture(stretched("ShopCategoryUnselectedBG", width, 35), nullptr, nullptr, chosen);
    b->bright = {1.5f, 1.5f, 1.5f};
    b->resetOnRemoved = false;
    b->face->text(label, float(width) / 2, 15, fontSize, White)->maxWidth = float(width) - 10;
    return b;
}

UIShopCategoryTabs::UIShopCategoryTabs(const std::vector<Tab>& tabs, const Look& look) {
    const float n = float(tabs.size());
    const float width = look.totalWidth > 0 ? (look.totalWidth - look.spacing * (n - 1)) / n : look.width;
    float x = 0;
    for (const Tab& t : tabs) {
        auto b = put(tabButton(t.label, int(std::lround(width)), look.fontSize), std::round(x), 0);
        b->on(Click, this, [this, filter = t.filter] { selectTabByFilter(filter); });
        buttons_.push_back({t.filter, b});
        x += width + look.spacing;
    }
}
void UIShopCategoryTabs::selectTabByFilter(std::string_view filter) {
    const auto has = [&](const Button& b) { return b.filter == filter; };
    if (std::none_of(buttons_.begin(), buttons_.end(), has)) return;
    selected_ = filter;
    for (const Button& b : buttons_) b.button->setDisabled(has(b));
    signalTabSelected.emit(selected_);
}

}  // namespace tamlings
