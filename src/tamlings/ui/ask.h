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

// Exactly one of ok and failed is called, or neither if the owner has been closed. What must be done in any
// case belongs to a record: ask(player.get(), ...).
struct Ask {
    // Takes no clicks and no keys until there is an outcome, and soon shows that the game waits. null: the
    // owner if it is a Container, else the whole stage.
    Container* lock = nullptr;
    bool fills = false;  // the answer fills `lock`: after a failure that offers to try again
    // What the player reads if the server gives no reason; "" for nothing.
    std::string failText = "Something went wrong. Please try again.";
    std::string failTitle = "Error";
    Fn<void(const Value& data)> ok{};      // runs with the answer of a success
    Fn<void(const Value& data)> failed{};  // runs after the player has been told; null: no answer came
    Fn<void()> told{};                     // runs when the player has closed that message
    Fn<void()> done{};                     // runs after all messages of the answer
    std::string answer = "RESULT";         // the type of message that counts as the answer
    bool old = false;                      // the answer is a single object: {success, data, msg}
    HttpForm form{};                       // posted with it
    bool logged = false;                   // the whole answer goes into the log
};
void ask(Object* owner, std::string path, Ask how);

// The server's reason for a refusal, or else `otherwise`.
Markup reason(const Value& answer, std::string otherwise);

// The usual messages and questions. Confirmation has more options.
Ref<Confirmation> notice(Markup message, std::string title = "Error");
// A message with a single button, which runs the function.
void noticeThen(Object* owner, Markup message, std::string title, std::string button, Fn<void()> next);
Ref<Confirmation> question(Object* owner, Markup message, std::string title, Fn<void()> confirmed,
                           std::string yes = "Yes", std::string no = "No");

// Runs f if the player has enough. If not, tells the player and opens the shop for this currency; without a
// text it opens at once, and without an advert.
void spend(Currency currency, int32_t price, std::string tooLittle, const Fn<void()>& f);

}  // namespace tamlings
