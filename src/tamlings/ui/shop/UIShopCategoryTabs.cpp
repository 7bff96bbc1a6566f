/*
 * Lays out a row of tab buttons and reports the filter of the selected one. Buttons and filters_
 * share their indexes, so both must be filled in the same order. A click and a call from code both
 * go through selectTabByFilter(), which updates the selection before it emits.
 */
#include "tamlings/ui/shop/UIShopCategoryTabs.h"
#include <algorithm>
#include <cmath>

namespace tamlings {

namespace {

class UIShopCategoryTab : public core::UIBitmapButton {
public:
    UIShopCategoryTab(const std::string& label, int width, float fontSize)
        : label_(face->plain(label, float(width) / 2, 15, fontSize, White, Align::Center)) {
        // Taller than the unselected picture, 43 against 35, so that the arrow from 30 down can
        // hang below the tab.
        const auto picked = make<Bitmap>(width, 43);
        picked->refine();
        picked->put(*stretched("ButtonBGLightBlue", width, 31), 0, 2);
        const auto arrow = picture("ShopCategorySelectedArrow");
        picked->put(*arrow, (width - arrow->width()) / 2, 30);
        setPicture(stretched("ShopCategoryUnselectedBG", width, 35));
        chosenPicture = picked;
        offWhile = [this] { return chosen; };
        bright = {1.5f, 1.5f, 1.5f};
        pressIn = false;
        label_->maxWidth = float(width) - 10;
    }

private:
    void look(State state) override {
        UIBitmapButton::look(state);
        label_->style.color = chosen ? 0xff263a4e : 0xffdce9f4;
    }
    const Ref<core::Text> label_;
};

}  // namespace

UIShopCategoryTabs::UIShopCategoryTabs(const std::vector<Tab>& tabs, const Look& look) {
    const float n = float(tabs.size());
    // Four tabs in a row of 717 with gaps of 10 get (717 - 30) / 4 = 171.75 each.
    const float width = look.totalWidth > 0 ? (look.totalWidth - look.spacing * (n - 1)) / n : look.width;
    std::vector<Ref<core::UIBitmapButton>> buttons;
    float x = 0;
    for (const Tab& t : tabs) {
        buttons.push_back(
            put(make<UIShopCategoryTab>(t.label, int(std::lround(width)), look.fontSize), std::round(x), 0));
        filters_.push_back(t.filter);
        // x stays unrounded, so that rounding errors do not add up along the row.
        x += width + look.spacing;
    }
    buttons_ = make<OneOf>(buttons);
    buttons_->choose(-1);
    // Connected after choose(-1), as -1 is no index into filters_.
    buttons_->signalChosen.add(this, [this](int which) { selectTabByFilter(filters_[size_t(which)]); });
}
void UIShopCategoryTabs::selectTabByFilter(std::string_view filter) {
    const auto found = std::ranges::find(filters_, filter);
    // An unknown filter keeps the old selection and emits nothing.
    if (found == filters_.end()) return;
    selected_ = *found;
    buttons_->choose(int(found - filters_.begin()));
    signalTabSelected.emit(selected_);
}

}  // namespace tamlings
