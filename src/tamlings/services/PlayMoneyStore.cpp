/*
 * Plays the part of a device's store by asking the game's server. buy() first fetches the price
 * and the money left, shows them as a question, and calls pay() only when the player agrees. The
 * outcome reaches the listeners of the base class through bought or failed. Payments still open on
 * the server can be listed with loadOpen() and are closed by finish().
 */
#include "tamlings/services/PlayMoneyStore.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/remote/send.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ask.h"

namespace tamlings {

// Both the answer to a payment and each entry of the open payments have this form, so a purchase
// looks the same whether it is new or left over.
static AppStore::Purchase purchaseOf(const Value& data) {
    return {data["id"].toText(), data["product"].toText(), data["receipt"].toText()};
}

// Like every store it shows its own question and its own refusals. The stage is locked meanwhile: a second
// press buys nothing.
void PlayMoneyStore::buy(const std::string& product, int) {
    // The product is captured by value, since the answer and the player's choice come after buy()
    // has returned. The quantity is not used: one call is one purchase.
    const auto offer = [this, product](const Value& data) {
        const std::string text = data["name"].toText() + " for " + data["price"].toText() + "?\nYou have " +
                                 data["left"].toText() + " of play money.";
        core::PopupWindowManager::addPopups(
            make<Confirmation>(text, this,
                               Confirmation::Choice{.title = "Play Money",
                                                    .confirm = "Pay",
                                                    .cancel = "Cancel",
                                                    .confirmed = [this, product] { pay(product); },
                                                    .canceled =
                                                        [this, product] {
                                                            // Cancelling is reported through failed as well,
                                                            // with true and no reason, so that whoever waits for
                                                            // the purchase hears of its end. A refusal by the
                                                            // shop carries false and a text.
                                                            failed.emit({product, "", true});
                                                        }}));
    };
    // This only asks for the price. Nothing is paid before pay() sends its own command.
    askShop("/playmoney/price", product, offer);
}
// Sends the product alone, without the price shown before; the purchase announced is built from
// the server's answer.
void PlayMoneyStore::pay(const std::string& product) {
    askShop("/playmoney/pay", product, [this](const Value& data) { bought.emit(purchaseOf(data)); });
}
// The way to the server for both price and payment. When either goes wrong, failed is emitted with
// the same reason, so the callers need to handle success only.
void PlayMoneyStore::askShop(const char* command, const std::string& product, Fn<void(const Value&)> ok) {
    ask(this, commandPath(command, {product}),
        {.failText = "The store does not answer.",
         .failTitle = "Play Money",
         .ok = std::move(ok),
         .failed = [this, product] {
             failed.emit({product, "the store does not sell it", false});
         }});
}

void PlayMoneyStore::finish(const Purchase& purchase, bool usedUp) {
    // Without usedUp the server is told nothing, and this call does not close the payment there.
    if (usedUp) send(this, Command{.path = commandPath("/playmoney/finish", {purchase.id})});
}
void PlayMoneyStore::loadOpen(Fn<void(const std::vector<Purchase>&)> f) {
    // Holds its own copy of f, because the answer comes later. An empty list is passed on too:
    // restore() depends on it for its first text.
    const auto told = [f](const Value& data) {
        std::vector<Purchase> open;
        for (const Value& payment : data["payments"].items()) open.push_back(purchaseOf(payment));
        f(open);
    };
    send(this, Command{.path = "/playmoney/open", .ok = told});
}
void PlayMoneyStore::restore() {
    // Only tells the player how things stand. It emits no purchase and finishes none; the list
    // just decides between the two texts.
    loadOpen([](const std::vector<Purchase>& open) {
        notice(open.empty() ? "You have everything you paid for." : "What you paid for is on its way.",
               "Play Money");
    });
}

}  // namespace tamlings
