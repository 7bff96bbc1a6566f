// What screens do with commands, questions and prices.
//
//   ask(this, commandPath("/trainers/assign", {person, tamling}), {
//       .lock = this,
//       .failText = "An error occurred while assigning your trainer.",
//       .ok = [this](const Value& data) { show(data["trainers"]); }});
//   notice("Your Tamlings have been healed!", "Healed");
//   question(this, "Are you sure you want to switch Tamlings?", "Switch?", [this] { change(); });
//   spend(Currency::Platinum, price, "You do not have enough Platinum to train.", [this] { train(); });
//
// Messages are plain text, whatever players have named; golden words are Markup:
//   notice(markup("..."), "Won");
//
// Lock what the answer will change, as a rule the whole screen. If it only fills a list, lock the list, so
// that the player can still close the screen. For commands that the player does not wait for use send() of
// remote/send.h.
#pragma once
#include "tamlings/data/Currency.h"
#include "tamlings/ui/popups/Confirmation.h"

namespace tamlings {

// Exactly one of ok and failed is called; neither, once a screen has been closed. What must be done all the
// same, belongs to a record: ask(player.get(), ...).
struct Ask {
    // Takes no clicks and no keys until there is an outcome, and soon shows that the game waits: this, a
    // list. None: whoever asks, or the whole stage.
    Container* lock = nullptr;
    bool fills = false;  // the answer fills what is locked: after a failure it offers to ask once more
    // What the player reads if the server gives no reason; "": nothing.
    std::string failText = "Something went wrong. Please try again.";
    std::string failTitle = "Error";
    Fn<void(const Value& data)> ok{};      // the answer, when it is a success
    Fn<void(const Value& data)> failed{};  // the player has been told; null: there was no answer
    Fn<void()> told{};                     // the player has closed the message that says why it failed
    Fn<void()> done{};                     // after every message of the answer
    std::string answer = "RESULT";         // the message that counts as the answer
    bool old = false;                      // answered by one object: {success, data, msg}
    HttpForm form{};                       // posted with it
};
void ask(Object* owner, std::string path, Ask how);

// Why the server refuses, in its own words or else in these.
Markup reason(const Value& answer, std::string otherwise);

// The usual messages and questions; Confirmation can do more.
Ref<Confirmation> notice(Markup message, std::string title = "Error");
// The player can only press this one button.
void noticeThen(Object* owner, Markup message, std::string title, std::string button, Fn<void()> next);
Ref<Confirmation> question(Object* owner, Markup message, std::string title, Fn<void()> confirmed,
                           std::string yes = "Yes", std::string no = "No");

// Runs f if the player has as much. Else tells them so, and opens the shop where this currency is sold;
// without a text at once, and without an advert.
void spend(Currency currency, int32_t price, std::string tooLittle, const Fn<void()>& f);

}  // namespace tamlings
