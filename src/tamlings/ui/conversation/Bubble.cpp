/*
 * Runs a conversation with an NPC as a chain of coroutines. Once on the stage, talk() asks the
 * server for a response, has print() show its pages one by one, and waits on chosen_ for the
 * player's choice, which becomes the next request. print() grows the bubble to its final height,
 * lets type() write the text and only then enables the choices. Every ending goes through close(),
 * which stops the script, fades the bubble out and signals.
 */
#include "tamlings/ui/conversation/Bubble.h"
#include <cmath>
#include "core/display/StageProxy.h"
#include "core/managers/AssetRetriever.h"
#include "platform/text/letters.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/conversation/ConversationFlashHandler.h"

namespace tamlings {

static constexpr Color Edge = 0xff404e63;  // also of the name

namespace {
// Takes the pointer only where it has pixels: its corners lie over the player's balances.
class Head : public core::RemotePicture {
public:
    Head() : RemotePicture({.at = core::Foot, .maxHeight = 95, .fadeIn = true}) { pointerChildren = false; }

protected:
    // Nothing is hit before the picture has loaded. After that the point is taken back into the
    // bitmap's own pixels, and one with any alpha counts.
    bool hitsLocal(Point point) const override {
        if (!bitmap()) return false;
        point = at(0)->matrix().inverse() * point;
        return bitmap()->pixel(int(point.x), int(point.y)).argb >> 24;
    }
};
}  // namespace

Bubble::Bubble(const TamlingsNPC& npc, std::string initialResponse)
    : npc(npc),
      ground_(make<Shape>()),
      words_(make<Label>("", TextStyle{.size = 15, .color = 0xff203549, .leading = -2})) {
    name = "bubble";
    // The speaker's picture stands behind the upper edge.
    put(make<Head>(), 280, 34)->load(contentPath(npc.headPath));
    add(ground_);
    plain(npc.name, 113, 19, 18, Edge, Align::Center)->maxWidth = 180;
    put(words_, 14, 53);
    alpha = 0;
    // The script starts here and not in the constructor, because it needs the stage. Until then
    // the bubble is transparent.
    on(AddedToStage, this, [this, first = std::move(initialResponse)] { talk_ = talk(first); });
}

// Takes the string by value, as a coroutine goes on using it after the caller's own may be gone.
Script Bubble::talk(std::string response) {
    const float full = core::StageProxy::scale();
    scaleX = scaleY = full / 2;
    co_await tween(this, 0.25, {.scale = full, .alpha = 1}, {.ease = Ease::BackOut});
    scaleX = scaleY = core::StageProxy::scale();  // the window may have changed meanwhile
    for (;;) {
        clear();
        const Value said = co_await answer(response);
        const std::vector<Value> pages = said["response_texts"].values();
        response = "next";
        for (size_t i = 0; response == "next"; ++i) {
            // Reached after "next" on the last page, and at once if the request failed or brought
            // no pages.
            if (i >= pages.size()) co_return close();
            const Value next = Value::list({Value().set("response_name", "next").set("text", "Next")});
            // Pages before the last offer only "Next"; the last has the server's choices. With two
            // pages, "next" leads from the first to the second, and another answer there leaves
            // the loop and is sent to the server.
            co_await print(pages[i].toText(), i + 1 < pages.size() ? next : said["choices"]);
            // If the last page has no choices, nothing is emitted here, and the script waits until
            // close() stops it.
            response = co_await chosen_;
        }
        if (response.find("flash_") != response.npos) {
            ConversationFlashHandler::initiateFlash(response, npc);
            co_return close();
        }
    }
}

// Turns the callbacks of ask() into something to await. Failure must call go too, with an empty
// value, or talk() would wait forever.
Wait<Value> Bubble::answer(std::string response) {
    return {[this, path = commandPath("/npc/talk", {npc.id, response})](Object* owner, Fn<void(Value)> go) {
        ask(owner, path,
            {.lock = this,
             .failText = "",
             .ok = [go](const Value& data) { go(data["response"]); },
             .failed = [go] { go({}); }});
    }};
}

Script Bubble::print(std::string page, Value choices) {
    clear();
    const TextStyle plain = words_->style;
    TextStyle wrapped = plain;
    // Leaves 14 pixels on either side, matching the x at which the words are placed.
    wrapped.wrap = CONVO_WIDTH - 28;
    const TextLayout whole(page, wrapped);
    std::string lines;  // with line breaks, so that no word moves to the next line during typing
    for (int i = 0; i < whole.lineCount(); ++i) lines += (i ? "\n" : "") + std::string(whole.line(i));

    float y = 66 + std::ceil(whole.height());
    for (const Value& choice : choices.values()) {
        const auto line = put(make<Choice>(choice["response_name"].toText(), choice["text"].toText(),
                                           CONVO_WIDTH - 2 * CHOICE_X),
                              CHOICE_X, y);
        // The choices are placed now, because the bubble's height depends on them, but stay hidden
        // and disabled until the text is typed.
        line->visible = false;
        line->enable(false);
        line->on(Click, this, [this, name = line->responseName] {
            chosen_.emit(name);
            signalChoiceSelected.emit();
        });
        y += std::ceil(line->height()) + 2;
        choices_.push_back(line);
    }
    const float height = std::round(y + (choices_.empty() ? 6 : 16));
    co_await tween(this, 0.5, {{&height_, height}}, {.ease = Ease::BackInOut});
    co_await type(lines);

    float delay = 0;
    for (const auto& line : choices_) {
        line->visible = true;
        tweenFrom(line, 0.3, {.alpha = 0}, {.delay = delay});
        delay += 0.1f;
    }
    signalDialogPrinted.emit();
    // Waits for the last choice to fade in: with three, the last starts after 0.2 seconds and ends
    // at 0.5, and the wait is 0.6.
    co_await seconds(0.3 + delay);
    for (const auto& line : choices_) line->enable(true);
    // Listens only now, so a press during typing does not close the bubble.
    if (choices_.empty())
        stage()->on(Press, this, [this] {
            if (endsByPress) close();
        });
}

Script Bubble::type(std::string text) {
    const int all = letterCount(text);
    size_t end = 0;
    for (int typed = 0; typed <= all;) {
        co_await seconds(0.03);
        // At least one letter per step, or a speed of 0 would never finish. At speed 3, ten
        // letters take four steps. nextLetter() moves by whole letters, so a character of several
        // bytes is not cut.
        for (int n = std::max(1, TamlingsGlobals::dialogSpeed); n > 0; --n, ++typed)
            end = nextLetter(text, end);
        words_->text = text.substr(0, end);
    }
}

void Bubble::clear() {
    words_->text.clear();
    for (const auto& line : choices_) remove(line);
    choices_.clear();
}

void Bubble::close() {
    // Script, player and owner may all close the bubble; only the first call counts, so
    // signalClosed comes once.
    if (std::exchange(closed_, true)) return;
    pointer = pointerChildren = false;  // a closing bubble must not block clicks
    talk_.stop();
    clear();
    tween(this, 0.3, {.scale = scaleX / 2, .alpha = 0}, {.ease = Ease::BackIn})->then(this, [this] {
        // Leaving the parent may drop the last reference, and the signal is a member that must
        // outlive its own emission.
        const Ref<Bubble> whole(this);
        removeFromParent();
        signalClosed.emit();
    });
}

void Bubble::paint(Recorder& recorder) {
    // The shape is rebuilt only when the height has changed, as it does on each step of the tween
    // in print().
    if (drawn_ != height_) {
        drawn_ = height_;
        ground_->clear()
            .fill(Edge)
            .roundRect(0, 30, CONVO_WIDTH, height_ - 30, 20)
            .fill(Gradient::linear({0, 33}, {0, height_ - 3}, {{0, 0xffffffff}, {1, 0xffebebeb}}))
            .roundRect(3, 33, CONVO_WIDTH - 6, height_ - 36, 18)
            .fill(Edge)
            .roundRect(15, 0, 196, 40, 9)
            .fill(Gradient::linear({0, 3}, {0, 37}, {{0, 0xffc4d5e8}, {1, 0xff9ebbda}}))
            .roundRect(18, 3, 190, 34, 6);
    }
    Panel::paint(recorder);
}

}  // namespace tamlings
