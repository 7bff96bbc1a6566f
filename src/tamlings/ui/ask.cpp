#include "tamlings/ui/ask.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "platform/base/bound.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/services/Purchaser.h"
#include "tamlings/remote/ask.h"

namespace tamlings {

using core::PopupWindow, core::PopupWindowManager;

namespace {

// Lives as long as an outcome may come, so that the lock ends in any case; with its owner at the latest.
class Asking final : public Object, Bound {
public:
    Asking(Object* owner, Ask how)
        : Bound(owner), screen_(dynamic_cast<PopupWindow*>(owner)), how_(std::move(how)) {
        if (how_.lock) (locked_ = how_.lock).get()->pointerChildren = false;
    }
    ~Asking() override { unlock(); }
    void ok(const Value& data) {
        if (open() && how_.ok) how_.ok(data);
    }
    void failed(const Value& data) {
        if (!open()) return;
        if (!how_.failText.empty()) notice(data["msg"].toText(how_.failText));
        if (how_.failed) how_.failed(data);
    }
    void done() {
        if (open() && how_.done) how_.done();
    }

private:
    bool open() {
        unlock();
        return !screen_ || !screen_.get()->closed();
    }
    void unlock() {
        const Ref<Container> what = std::exchange(locked_, {}).lock();
        if (auto* screen = dynamic_cast<PopupWindow*>(what.get()))
            screen->enable();
        else if (what)
            what->pointerChildren = true;
    }
    void ownerGone() override { unlock(); }
    const Weak<PopupWindow> screen_;
    Weak<Container> locked_;
    const Ask how_;
};

}  // namespace

void ask(Object* owner, std::string path, Ask how) {
    const auto a = make<Asking>(owner, how);
    ask(owner, {.path = std::move(path),
                .ok = [a](const Value& data) { a->ok(data); },
                .failed = [a](const Value& data) { a->failed(data); },
                .done = [a] { a->done(); },
                .answer = how.answer,
                .old = how.old});
}

static Ref<Confirmation> show(Object* owner, std::string message, Confirmation::Choice choice) {
    auto popup = make<Confirmation>(std::move(message), owner, std::move(choice));
    PopupWindowManager::addPopups(popup);
    return popup;
}
Ref<Confirmation> notice(std::string message, std::string title) {
    return show(nullptr, std::move(message), {.title = std::move(title), .confirm = "Okay"});
}
Ref<Confirmation> question(Object* owner, std::string message, std::string title, Fn<void()> confirmed,
                           std::string yes, std::string no) {
    return show(owner, std::move(message),
                {.title = std::move(title),
                 .confirm = std::move(yes),
                 .cancel = std::move(no),
                 .confirmed = std::move(confirmed)});
}

void spend(Currency c, int32_t price, std::string tooLittle, const Fn<void()>& f) {
    if (TamlingsGlobals::player->balance(c) >= price) return f();
    const auto shop = [c] {
        c == Currency::Platinum ? Purchaser::purchaseValor(true) : Purchaser::openShop(c);
    };
    if (tooLittle.empty()) return shop();
    show(&app(), std::move(tooLittle), {.confirm = "Continue", .confirmed = shop, .cross = false});
}

}  // namespace tamlings
