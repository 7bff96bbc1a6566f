/*
 * Sends commands while part of the screen is locked, and puts messages, questions and prices to
 * the player. ask() creates an Asking, which the callbacks given to send() keep alive until the
 * outcome. Each outcome passes through open(), which frees the lock before any of the caller's
 * functions run. After a failure, a button over the locked part can start the same command again
 * through ask(). spend() either runs its function or leads to Purchaser.
 */
#include "tamlings/ui/ask.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "platform/base/bound.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/remote/send.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/screens/busy.h"

namespace tamlings {

using core::PopupWindow, core::PopupWindowManager;

namespace {

// A command that waits for its answer. It holds the lock, and ends with its owner at the latest.
class Asking final : public Object, Bound {
public:
    Asking(Object* owner, std::string path, Ask how)
        : Bound(owner),
          screen_(dynamic_cast<PopupWindow*>(owner)),
          path_(std::move(path)),
          how_(std::move(how)) {
        Container* lock = how_.lock ? how_.lock : dynamic_cast<Container*>(owner);
        if (!lock) lock = app().stage.get();
        locked_ = lock;
        // A new command for the same part makes the old offer pointless. This also removes the
        // "Try Again" button once it has been pressed.
        if (DisplayObject* const offer = lock->find(again)) offer->removeFromParent();
        waiting_ = busy(lock);
        // The part must not take keys either: a second Enter would send the command again.
        Stage* const stage = lock->stage();
        if (stage && lock->contains(stage->focused())) stage->focus(nullptr);
    }
    // The command has succeeded even if the popup was closed meanwhile. Its answer then goes
    // unused, which signalDoubted makes known.
    void ok(const Value& data) {
        if (!open()) return TamlingsGlobals::player->signalDoubted.emit();  // nobody here can use it
        if (how_.ok) how_.ok(data);
    }
    void failed(const Value& data) {
        if (!open()) return;
        // With an empty failText there is no message at all, not even the server's reason, and
        // `told` never runs.
        if (!how_.failText.empty()) {
            const auto message = notice(reason(data, how_.failText), how_.failTitle);
            if (how_.told) message->signalClosed.once(owner(), how_.told);
        }
        if (how_.fills) offerAgain();
        if (how_.failed) how_.failed(data);
    }
    void done() {
        if (open() && how_.done) how_.done();
    }

private:
    static constexpr const char* again = "ask again";
    void offerAgain() {
        // The part may have been destroyed or taken off the stage during the wait, and then there
        // is nothing to cover.
        const Ref<Container> part = locked_.lock();
        if (!part || !part->stage()) return;
        const auto offer = make<Container>();
        offer->name = again;
        const auto button =
            offer->add(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 150, 50, "Try Again", 20.f));
        // Half of 150 x 50, so that the offer has its origin in the middle of the button.
        button->x = -75;
        button->y = -25;
        // Captures copies of path and options, since this object need not live until the click.
        button->on(Click, owner(), [owner = owner(), path = path_, how = how_] { ask(owner, path, how); });
        putOver(*part, offer, 150, 50);
    }
    // More than a question: it also ends the wait, so call it first in every outcome. An owner
    // that is not a popup counts as open.
    bool open() {
        waiting_ = nullptr;
        return !screen_ || !screen_.get()->closed();
    }
    // The callbacks may keep this object alive after its owner, so the lock has to be released
    // here, above all when it covers the whole stage.
    void ownerGone() override { waiting_ = nullptr; }
    const Weak<PopupWindow> screen_;
    Weak<Container> locked_;
    core::Hold waiting_;
    const std::string path_;
    const Ask how_;
};

}  // namespace

void ask(Object* owner, std::string path, Ask how) {
    // Gets copies, because path is moved into send() just below and a retry needs both again.
    const auto asking = make<Asking>(owner, path, how);
    send(owner, {.path = std::move(path),
                 .ok = [asking](const Value& data) { asking->ok(data); },
                 .failed = [asking](const Value& data) { asking->failed(data); },
                 .done = [asking] { asking->done(); },
                 .answer = how.answer,
                 .old = how.old,
                 .form = how.form,
                 .logged = how.logged});
}

Markup reason(const Value& answer, std::string otherwise) {
    // Only the server's text is read as markup. The fallback is shown as plain text.
    const std::string why = answer["msg"].toText();
    return why.empty() ? Markup(std::move(otherwise)) : markup(why);
}

static Ref<Confirmation> show(Object* owner, Markup message, Confirmation::Choice choice) {
    auto popup = make<Confirmation>(std::move(message), owner, std::move(choice));
    PopupWindowManager::addPopups(popup);
    return popup;
}
Ref<Confirmation> notice(Markup message, std::string title) {
    // Without an owner the message is tied to no screen, so it can outlast the one that caused it.
    return show(nullptr, std::move(message), {.title = std::move(title), .confirm = "Okay"});
}
// There is no cross, so the button with `next` is the way on.
void noticeThen(Object* owner, Markup message, std::string title, std::string button, Fn<void()> next) {
    show(owner, std::move(message),
         {.title = std::move(title),
          .confirm = std::move(button),
          .confirmed = std::move(next),
          .cross = false});
}
Ref<Confirmation> question(Object* owner, Markup message, std::string title, Fn<void()> confirmed,
                           std::string yes, std::string no) {
    return show(owner, std::move(message),
                {.title = std::move(title),
                 .confirm = std::move(yes),
                 .cancel = std::move(no),
                 .confirmed = std::move(confirmed)});
}

void spend(Currency currency, int32_t price, std::string tooLittle, const Fn<void()>& f) {
    // An exact match is enough: a balance of 50 pays a price of 50. f must take the money itself,
    // as nothing is deducted here.
    if (TamlingsGlobals::player->balance(currency) >= price) return f();
    if (tooLittle.empty()) return Purchaser::openShop(currency);
    const auto shop = [currency] {
        currency == Currency::Platinum ? Purchaser::purchaseValor(true) : Purchaser::openShop(currency);
    };
    // Virtue comes back by itself, so the player may also wait.
    show(&app(), std::move(tooLittle),
         {.confirm = "Continue", .confirmed = shop, .cross = currency == Currency::Virtue});
}

}  // namespace tamlings
