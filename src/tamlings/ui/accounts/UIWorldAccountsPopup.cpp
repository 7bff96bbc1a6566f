/*
 * Builds the account chooser and turns clicks on its rows into events for whoever listens to the
 * popup. The rows are made once and wired by position, while initAccounts() fills them and may be
 * called again when the accounts have changed.
 */
#include "tamlings/ui/accounts/UIWorldAccountsPopup.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/LocalAccountManager.h"
#include "tamlings/ui/buttons/UINavigationButton.h"

namespace tamlings {
using Event = TamlingsAccountEvent;

UIWorldAccountsPopup::UIWorldAccountsPopup() {
    put(make<Box>(860.f, 595.f, 0xff677a90), -430, -297);
    frame("AccountPanelFrame", -440, -307, 880, 615);
    icon("LogoBrindleKingdom", 0, -303, {0.5f, 0});

    rows_ = put(make<PagedView<UIWorldAccountsSelectorButton>>(1, 3, 0, 105), -400, -85);
    rows_->step = 1;
    rows_->showsEmpty = rows_->showsArrows = true;
    for (int slot = 0; slot < 3; ++slot) {
        const auto row = rows_->cells[size_t(slot)].get();
        // Asks the row for its account at the time of the click, because the same row shows other
        // accounts after scrolling. The slot is the row's place on the screen, 0 to 2, not the
        // account's place in the list.
        row->button->on(Click, this, [this, row, slot] {
            if (row->account())
                emit(Event::LOAD_ACCOUNT, {.account = row->account()});
            else
                emit(Event::CREATE_NEW_ACOUNT, {.game = TamlingsGlobals::GAME_BRINDLE, .slot = slot});
        });
    }
    // Every row hears of every click, so opening the menu of one row closes that of another.
    on(Click, this, [this](PointerEvent& event) {
        for (auto& row : rows_->cells) row->clicked(event.target.get());
    });

    import_ = put(make<UILabelButtonNew>(UILabelButtonNew::FACEBOOK, 270, 45, "Import Facebook Account"),
                  -400, 241);
    import_->on(Click, this, [this] { emit(Event::IMPORT_EXISTING_ACCOUNT, {}); });
    rows_->addArrows(put(make<UINavigationButtonLarge>(UINavigationButton::UP), 275, 249),
                     put(make<UINavigationButtonLarge>(UINavigationButton::DOWN), 341, 249));
    initAccounts();
}

void UIWorldAccountsPopup::initAccounts() {
    auto all = TamlingsGlobals::accounts->getEnabledAccounts();
    all.push_back(nullptr);  // the last row starts a new game
    rows_->show(all);
    import_->visible = !TamlingsGlobals::accounts->numFacebookConnectedAccounts();
}

}  // namespace tamlings
