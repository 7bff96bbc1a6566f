// The player's profile: a column with their figure, tabs behind its left edge, and a page that slides out
// from behind its right one. At the very beginning it asks for a name, too.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/ui/buttons/OneOf.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/player/UIPlayerAvatarNameEntry.h"
#include "tamlings/ui/player/UIPlayerPageAvatar.h"

namespace tamlings {

class UIPlayer : public core::PopupWindow {
public:
    using Page = UIPlayerPage::Kind;
    // onlyThis: without tabs and other pages, as a step of a tutorial.
    explicit UIPlayer(int firstPage = Page::Traits, bool onlyThis = false);

protected:
    void onEnter() override;
    Rect whole() const override { return {-336, -226, 780, 500}; }

private:
    void addTabs(bool all);
    void showColumn(Page page);
    void show(Page page);
    Ref<UIPlayerPage> build(Page page);
    Ref<UIPlayerPage> buildAppearance();
    void askObtained(const UIPlayerPage& page);
    void dressFigure();  // in what has been chosen
    void placeFigure();  // with its feet on the lower edge of its field
    void leave();
    void pressSave();
    void save(bool leaving);

    const Page first_;
    const Ref<core::Panel> behind_, column_;
    const Ref<UIPlayerAvatarPreview> figure_;
    Ref<OneOf> tabs_;
    core::Hold traitsCall_;  // one can be chosen
    Ref<UIPlayerPage> pages_[4];
    Page page_;
    bool knowsObtained_ = false;
    Ref<UIPlayerPageAvatar> maker_;
    Ref<UILabelButtonNew> random_, save_;
    Ref<UIPlayerAvatarNameEntry> nameEntry_;
};

}  // namespace tamlings
