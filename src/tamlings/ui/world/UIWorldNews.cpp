/*
 * Shows a pulsing button when there is news, and a window for a single news item. The button stays
 * invisible until show() is called; from then on each successful NEWS_BUTTON reply calls show()
 * again, so a changed picture comes through. Pressing it runs the actions in newsButtonInfo and
 * fades it out. The window reports its item as read when it is added, and its optional button
 * leads to one of four destinations, picked in act() from the item's type and function name.
 */
#include "tamlings/ui/world/UIWorldNews.h"
#include "core/remote/WebCommandManager.h"
#include "platform/text/markup.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/buttons/UINavigationButton.h"
#include "tamlings/ui/conversation/ConversationFlashHandler.h"
#include "tamlings/ui/tooltip/TooltipManager.h"
#include "tamlings/ui/world/UIWorldButtons.h"

namespace tamlings {
using G = TamlingsGlobals;

// ---- the button ---------------------------------------------------------------------------------

UIWorldNews::UIWorldNews()
    : WorldUI({0, 0.5f}, {39, -230}, {39, -230}),
      button_(add(make<PictureButton>())),
      picture_(button_->face->add(make<core::RemotePicture>(
          core::RemotePicture::Fit{.maxWidth = 60, .maxHeight = 60, .otherwise = "IconNews"}))) {
    canToggle = false;
    button_->name = "news";
    button_->sounds = false;
    button_->visible = false;
    button_->on(Click, this, [this] {
        ConversationFlashHandler::handleActions(G::newsButtonInfo->js);
        tween(button_, 0.2, {.fade = 0}, {.alongside = true});
    });
    // Read through a function, so the tooltip follows a newsButtonInfo that is replaced later.
    TooltipManager::addTooltip(button_.get(), [] { return markup(G::newsButtonInfo->title); });
    // The endless pulse runs on the body and the fades run on the button itself, so neither
    // disturbs the other.
    tween(button_->body, 0.8, {.scale = 0.85f}, {.ease = Ease::SineInOut, .repeat = -1, .back = true});
    core::WebCommandManager::listen(TamlingsWebResponseType::NEWS_BUTTON, this,
                                    [this](const core::WebCommandEvent& event) {
                                        // Pressing the button does not reset shown_, so a later
                                        // reply brings a pressed button back.
                                        if (event.success && shown_) show();
                                    });
}
void UIWorldNews::show() {
    shown_ = true;
    if (G::newsButtonInfo->image.empty()) {
        picture_->load("");
        const auto icon = picture_->add(make<Picture>(picture("IconNews")));
        // Half of the 60 by 60 box that the constructor gives to picture_.
        icon->x = icon->y = -30;
    } else
        picture_->load(contentPath(G::newsButtonInfo->image));
    tween(button_, 0.25, {.fade = 1});
}

// ---- the window ---------------------------------------------------------------------------------

UIWorldNewsPopup::UIWorldNewsPopup(const TamlianNewsItem& news) : news_(news) {
    home = {-185, -280};
    frame("ButtonBGDarkGreen", 0, 0, 170, 63);
    text("Tamlian News", 85, 20, 20, White);
    add(make<Shape>())->fill(0xff677a90).roundRect(6, 45, 359, 492, 12);
    frame("TrainingEvolvedFrame", 0, 39, 371, 504);
    const auto title = text("", 185, 67, 20, White);
    title->set(markup(news.title));
    title->maxWidth = 281;
    put(make<core::RemotePicture>(core::RemotePicture::Fit{.maxWidth = 345, .maxHeight = 213}), 185, 200)
        ->load(contentPath(news.image));
    frame("ButtonBGDarkLightBlue3Corner", 13, 310, 345, 178);
    frame("ContentBGDark3Corner", 20, 317, 331, 164);
    const auto words = paragraph("", 33, 0, 306, 15, Cream, Align::Left);
    words->set(markup(news.content));
    words->style.leading = 2;
    words->maxHeight = 144;
    // y is the middle of the text, so this keeps its top at 326: a height of 100 gives 376. It has
    // to come after the text, leading and maxHeight are set, because they decide the height. At
    // the limit of 144 the text ends at 470, inside the dark frame that ends at 481.
    words->y = 326 + words->height() / 2;

    if (!news.buttonText.empty()) {
        const auto button =
            put(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 150, 46, ""), 110, 494);
        button->label->set(markup(news.buttonText));
        button->label->y += 3;
        button->on(Click, this, [this] { act(); });
    }
    put(make<UICloseButton>(), 361, 50)->on(Click, this, [this] { close(); });
}
void UIWorldNewsPopup::onAdded() {
    PopupWindow::onAdded();
    core::WebCommandManager::sendCommand(commandPath("/news/read", {news_.timestamp}));
}
// The order of the tests counts. The type decides first, and only other types are judged by the
// function name. "flash_" may stand anywhere in that name, so "open_flash_shop" also goes to
// handleFlashCommand().
void UIWorldNewsPopup::act() const {
    if (news_.type == "link") {
        openAddress(news_.htmlLink);
    } else if (news_.type == "flash") {
        ConversationFlashHandler::initiateFlash(news_.jsFunction);
    } else if (news_.jsFunction.find("flash_") != std::string::npos) {
        ConversationFlashHandler::handleFlashCommand(news_.jsFunction, news_.jsFunctionParams);
    } else {
        Purchaser::callJavascript(news_.jsFunction, news_.jsFunctionParams);
    }
}

}  // namespace tamlings
