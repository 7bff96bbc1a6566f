/*
 * Takes a purchase from the store's payment to the server's credit. makePurchase records an
 * attempt, the store reports the payment, and verify saves the receipt and posts it; a final
 * answer removes the receipt and finishes the payment in the store. Without a final answer both
 * stay, and creditEarlier sends them again. Restoring goes another way: the store's list is posted
 * as a whole. Both ways share post, which reads the answer before the other listeners get its
 * messages.
 */
#include "tamlings/services/AppStorePurchaser.h"
#include <algorithm>
#include "core/remote/WebCommandHandler.h"
#include "core/remote/WebCommandManager.h"
#include "core/remote/guarded.h"
#include "platform/data/json.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/screens/busy.h"

namespace tamlings {

using core::Console;
using G = TamlingsGlobals;
using Purchase = AppStore::Purchase;

struct AppStorePurchaser::Answer {
    enum Kind { None, Unreadable, Refused, Credited } kind = None;
    // This text stays when no usable answer came; read replaces it once a reply has arrived.
    std::string why =
        "The game's server does not answer. You will get what you paid for the next time you log in.";
    // Only these two settle a payment. After the others the receipt must be kept, as the server
    // may not have judged it.
    bool final() const { return kind == Refused || kind == Credited; }
    static Answer read(const HttpReply& reply, const Parsed& messages);
};

static void unsupported() { notice("Purchases are not supported on this device.", "Sorry!"); }
static void notRestored() {
    notice("We were unable to resore your purchases. Please try again later.", "Fail");
}

// Bought once and for all; everything else is used up when the player gets it.
static bool lasts(const std::string& product) {
    // A part of the name decides: "zone44" lasts.
    return product.find("trait") != product.npos || product.find("zone") != product.npos;
}
// A receipt counts for the player who has paid.
static std::string whoPlays() { return (G::dev ? "dev " : "") + std::to_string(G::player->pid); }

AppStorePurchaser::AppStorePurchaser(Ref<AppStore> inApp, Ref<AppStore> products)
    : inApp_{"in-app ", "/playstore/verify_receipt", true, std::move(inApp)},
      products_{"product ", "/appstore/verify_receipt", false, std::move(products)} {
    // The listeners keep references to these two members, so the shops must stay members and not
    // become temporaries.
    listen(inApp_);
    listen(products_);
    products_.store->restored.add(this, [this](const auto& purchases) { restored(purchases); });
    products_.store->restoreFailed.add(this, notRestored);
}
void AppStorePurchaser::listen(const Shop& shop) {
    shop.store->bought.add(this, [this, &shop](const Purchase& p) { verify(shop, p, take(p.product)); });
    shop.store->failed.add(this, [this, &shop](const AppStore::Failure& failure) { failed(shop, failure); });
}

// ---- buying

void AppStorePurchaser::makePurchase(const std::string& product, int quantity, Object* owner,
                                     Fn<void()> onComplete) {
    const Shop& shop = useAltPurchaser ? inApp_ : products_;
    Console::log((useAltPurchaser ? "Trying the alternate purchaser " : "Trying the product store ") +
                 escapeHtml(product));
    if (!shop.store->isSupported()) return unsupported();
    // A store may take a moment to open: a second click during that time must not buy again.
    constexpr double moment = 2;
    // The repeated request is dropped together with its onComplete. The limit is for each product,
    // so another product can be bought meanwhile.
    for (const Attempt& attempt : attempts_)
        if (attempt.product == product && gameTime() - attempt.begun < moment) return;
    // Recorded before buy, so that a store that replies at once finds the attempt.
    attempts_.push_back({product, core::guarded(owner, product, std::move(onComplete)), true, gameTime()});
    shop.store->buy(product, quantity);
}
AppStorePurchaser::Attempt AppStorePurchaser::take(const std::string& product) {
    // Take the latest: the store may never have said how an earlier one ended.
    const auto latest = std::find_if(attempts_.rbegin(), attempts_.rend(),
                                     [&](const Attempt& attempt) { return attempt.product == product; });
    // A payment that nobody here asked for gets an empty attempt: no callback, no busy sign and no
    // notice.
    if (latest == attempts_.rend()) return {};
    const Attempt attempt = *latest;
    // The base of a reverse iterator lies one past its element, hence prev. The attempt was copied
    // before, because erasing destroys it.
    attempts_.erase(std::prev(latest.base()));
    return attempt;
}

void AppStorePurchaser::failed(const Shop& shop, const AppStore::Failure& failure) {
    const Attempt attempt = take(failure.product);
    Console::logError("PURCHASE ERROR");
    if (failure.cancelled) return Console::log("User canceled");
    Console::log(escapeHtml(failure.why));
    verifyOpen(shop, attempt);  // perhaps it has been paid already, and the player has never got it
}

// ---- crediting

void AppStorePurchaser::verify(const Shop& shop, const Purchase& purchase, const Attempt& attempt) {
    // The shop's name in front keeps equal ids of two stores apart, and creditEarlier finds a
    // shop's receipts by it.
    const std::string name = shop.name + purchase.id;
    // A payer noted earlier stays, even if someone else plays now. With nobody logged in the payer
    // stays empty, and the receipt waits until verify runs for a logged-in player.
    std::string payer = receipts_.get(name)["player"].toText();
    if (payer.empty() && G::player->pid > 0) payer = whoPlays();
    receipts_.set(name, Value()
                            .set("player", payer)
                            .set("id", purchase.id)
                            .set("product", purchase.product)
                            .set("receipt", purchase.receipt));
    // Saved before posting, so the receipt outlasts a lost connection or a program that ends
    // early.
    receipts_.save();
    // Another player's receipt stays saved but is not sent. The insert comes second, so that only
    // receipts really sent are marked; it fails for one whose answer is still pending, which
    // prevents sending it twice.
    if (payer != whoPlays() || !underWay_.insert(name).second) return;
    // The callback holds this too, so the busy sign can last until the answer has been handled.
    const core::Hold waiting = attempt.awaited ? busy(app().stage.get()) : nullptr;
    post(shop.verify, {.body = purchase.receipt, .type = "text/plain"},
         [this, &shop, purchase, name, attempt, waiting](const Answer& answer) {
             underWay_.erase(name);
             if (answer.final()) {
                 receipts_.remove(name);
                 receipts_.save();
                 Console::log(lasts(purchase.product) ? "Skiping consume" : "Consuming");
                 // Finishing in the store comes only after a final answer. A product that does not
                 // last is used up here, which lets the player buy it again.
                 shop.store->finish(purchase, !lasts(purchase.product));
             }
             if (answer.kind == Answer::Credited) {
                 if (attempt.onComplete) attempt.onComplete();
             } else if (attempt.awaited)
                 notice(answer.why, "Sorry!");
         });
}

void AppStorePurchaser::verifyOpen(const Shop& shop, const Attempt& attempt) {
    using Open = std::vector<Purchase>;
    const Fn<void(const Open&)> credit = [this, &shop, attempt](const Open& open) {
        Attempt waiting = attempt;
        // Only the first open payment for the attempted product gets the attempt; clearing it
        // afterwards keeps onComplete from running for a second one. A shop that lists lasting
        // products would offer them every time, so these are skipped unless they are the one
        // attempted.
        for (const Purchase& p : open)
            if (p.product == waiting.product) {
                verify(shop, p, waiting);
                waiting = {};
            } else if (!shop.listsLasting || !lasts(p.product))
                verify(shop, p, {});
    };
    shop.store->loadOpen(core::guarded(this, "open purchases", credit));
}
void AppStorePurchaser::creditEarlier() {
    const Value receipts = receipts_.all();
    for (const Shop* shop : {&inApp_, &products_}) {
        // Saved receipts go first, then what the store still lists as open. A payment in both is
        // posted once while its answer is pending, because verify knows it by the same name.
        for (const auto& [name, hash, receipt] : receipts.members())
            if (name.starts_with(shop->name))
                verify(*shop,
                       {receipt["id"].toText(), receipt["product"].toText(), receipt["receipt"].toText()},
                       {});
        verifyOpen(*shop, {});
    }
}

void AppStorePurchaser::restorePurchases() {
    Console::log("Attempting to restore purchases");
    if (!isSupported()) return unsupported();
    creditEarlier();
    if (useAltPurchaser) inApp_.store->restore();
    products_.store->restore();
}
void AppStorePurchaser::restored(const std::vector<Purchase>& purchases) {
    std::string list;
    // Two purchases give a list such as "17,zone44:18,gems".
    for (const Purchase& p : purchases) list += (list.empty() ? "" : ":") + p.id + "," + p.product;
    post("/appstore/restore_purchase", {.form = {{"trans_arr", list}}},
         [this, purchases](const Answer& answer) {
             // One answer covers the whole list, so the purchases are finished together or not at
             // all.
             if (answer.final())
                 for (const Purchase& p : purchases) products_.store->finish(p, !lasts(p.product));
             if (answer.kind == Answer::Credited)
                 notice("Your purchases were restored.", "Success");
             else
                 notRestored();
         });
}

// ---- the server

AppStorePurchaser::Answer AppStorePurchaser::Answer::read(const HttpReply& reply, const Parsed& messages) {
    using namespace TamlingsWebResponseType;
    Answer answer;
    // A failed request leaves the kind None and the text that promises another try.
    if (!reply.ok()) return answer;
    answer.why = "Sorry, something went wrong with your purchase. Please try again later";
    if (!messages) answer.kind = Unreadable;
    bool result = false;
    // Until RESULT has come, a successful message counts as credited. RESULT has the last word: if
    // PLAYER succeeds and RESULT then fails, the answer is Refused, with the server's "msg" if it
    // has one.
    for (const Value& message : messages.value.items()) {
        const std::string_view type = message.at(0).text();
        // Then nobody has looked at the receipt: it is for the next session.
        if (type == SESSION_EXPIRED || type == AUTH_ERROR || message.at(2)["force_reload"].toBool())
            return {};
        // Later messages no longer change the outcome, but the loop goes on, because an expired
        // session further down still voids the whole answer.
        if (result) continue;
        result = type == RESULT;
        if (message.at(1).toBool())
            answer.kind = Credited;
        else if (result) {
            answer.kind = Refused;
            message.at(2).read("msg", answer.why);
        }
    }
    return answer;
}

void AppStorePurchaser::post(const char* path, HttpRequest request, Fn<void(const Answer&)> answered) {
    // Without a session nothing is sent, and the caller gets the answer None before post returns.
    if (G::phpSessionID.empty()) return answered({});
    request.url = core::WebCommandHandler::baseURL() + path + "?PHPSESSID=" + encodeSegment(G::phpSessionID);
    if (request.url.starts_with("http:")) request.url.insert(4, "s");
    request.post = true;
    const auto take = [path, answered](HttpReply& reply) {
        // Indexed by Answer::Kind, so the order must match that enum.
        static constexpr const char* outcomes[] = {"no answer", "unreadable", "refused", "credited"};
        const Parsed messages = parseJson(reply.body);
        const Answer answer = Answer::read(reply, messages);
        Console::log(std::string(path) + ": " + outcomes[answer.kind]);
        // It may have been credited without an answer, or the answer may not say what the player got.
        if (answer.kind != Answer::Refused) G::player->signalDoubted.emit();
        // The receipt is settled before the messages are processed, since these can change the
        // player's record.
        answered(answer);
        if (reply.ok()) core::WebCommandManager::processMessages(messages.value);
    };
    http(this, std::move(request), core::WebCommandHandler::numbered(take));
}

}  // namespace tamlings
