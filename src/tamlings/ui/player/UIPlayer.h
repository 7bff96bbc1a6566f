// The player's profile: a column with their figure, tabs at its left, and a page that slides out at its
// right. At the beginning of the game it also asks for a name.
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
    // onlyThis: no tabs and no other pages, for a step of the tutorial.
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
    void dressFigure();  // in the chosen clothes
    void placeFigure();  // with its feet on the lower edge of the field
    void leave();
    void pressSave();
    void save(bool leaving);

    const Page first_;
    const Ref<core::Panel> behind_, column_;
    const Ref<UIPlayerAvatarPreview> figure_;
    core::Hold dressing_;  // while its clothes are still coming
    Ref<OneOf> tabs_;
    core::Hold traitsCall_;  // while a trait can be chosen
    Ref<UIPlayerPage> pages_[4];
    Page page_;
    bool knowsObtained_ = false;
    Ref<UIPlayerPageAvatar> maker_;
    Ref<UILabelButtonNew> random_, save_;
    Ref<UIPlayerAvatarNameEntry> nameEntry_;
};

}  // namespace tamlings
