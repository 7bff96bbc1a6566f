#include "tamlings/ui/tooltip/TooltipManager.h"
#include <algorithm>
#include <cmath>
#include "core/display/StageProxy.h"

namespace tamlings {
namespace {

struct Tip final : Object {  // what an object has to show; its own listeners keep it
    Fn<Ref<DisplayObject>()> build;
    Fn<bool()> has;  // something to say now
    TooltipManager::Place place = TooltipManager::AtPointer;
    Point offset{20, 5};
    float delay = 0;
};

class Tooltip final : public Container {
public:
    const Weak<DisplayObject> object;

    Tooltip(DisplayObject* o, const Tip& tip) : object(o), box_(add(make<Container>())) {
        name = "tooltip";
        pointer = pointerChildren = false;
        fill(tip);
        const auto end = [this] { removeFromParent(); };
        o->on(Out, this, end);
        o->on(Press, this, end);
        o->on(RemovedFromStage, this, end);
        alpha = 0;
        tween(this, 0.2, {.alpha = 1}, {.delay = tip.delay});
    }
    void fill(const Tip& tip) {
        place_ = tip.place;
        offset_ = tip.offset;
        const auto content = tip.build();
        const Rect c = content->bounds();
        width_ = std::ceil(c.w) + 20;
        height_ = std::ceil(c.h) + 12;
        content->x += 10 - c.x;
        content->y += 6 - c.y;
        auto card = make<Shape>();
        card->fill(Ink).roundRect(-2, -2, width_ + 4, height_ + 4, 6);
        card->fill(White).roundRect(0, 0, width_, height_, 4);
        arrow_ = make<Shape>();  // drawn as if it stood on the upper edge
        arrow_->fill(Ink).path({{-10, -1}, {0, -11}, {10, -1}}, true);
        arrow_->fill(White).path({{-9, 1}, {0, -8}, {9, 1}}, true);
        arrow_->visible = place_ != TooltipManager::AtPointer;
        box_->removeAll();
        box_->add(card);
        box_->add(arrow_);
        box_->add(content);
    }

protected:
    void paint(Recorder& r) override {  // the object may move as well as the pointer
        if (object) arrange(*stage(), object.get()->stageBounds());
        Container::paint(r);
    }

private:
    void arrange(const Stage& s, const Rect& o) {
        const float scale = core::StageProxy::scale(), width = width_ * scale, height = height_ * scale;
        const float right = float(s.width()) - width - 2, bottom = float(s.height()) - height - 2;
        const Point p = s.pointer();
        const float over = o.y - height - 12 * scale, under = o.bottom() + 12 * scale;
        const bool above =
            place_ == TooltipManager::Above ? over >= 2 : under > bottom;  // where there is room
        float x = o.x + o.w / 2 - width / 2, y = above ? over : under;
        if (place_ == TooltipManager::AtPointer) {
            x = p.x + offset_.x <= right ? p.x + offset_.x : p.x - width - 20;
            y = p.y + offset_.y <= bottom ? p.y + offset_.y : p.y - height - 5;
        }
        box_->scaleX = box_->scaleY = scale;
        box_->x = std::round(std::max(2.f, std::min(x, right)));
        box_->y = std::round(std::max(2.f, std::min(y, bottom)));
        arrow_->x = std::clamp(std::round((o.x + o.w / 2 - box_->x) / scale), 14.f, width_ - 14);
        arrow_->y = above ? height_ : 0;
        arrow_->scaleY = above ? -1 : 1;
    }
    const Ref<Container> box_;
    Ref<Shape> arrow_;
    TooltipManager::Place place_;
    Point offset_;
    float width_, height_;
};
Weak<Tooltip> shown;  // one at a time

// An object is asked for its tip, and its own listener answers: nobody needs a list of them all.
struct Question : Event {
    Ref<Tip> answer;
};
constexpr EventType<Question> whichTip{"which-tip", false};

void setTip(DisplayObject* o, const Ref<Tip>& tip) {
    Question q;
    o->emit(whichTip, q);
    if (q.answer) {
        o->off(whichTip, q.answer.get());
        o->off(Over, q.answer.get());
    }
    const Ref<Tooltip> now = shown && shown.get()->object.get() == o ? shown.lock() : nullptr;
    if (!tip) {
        if (now) now->removeFromParent();
        return;
    }
    if (now) now->fill(*tip);
    o->on(whichTip, tip.get(), [tip](Question& q) { q.answer = tip; });
    o->on(Over, tip.get(), [o, t = tip.get()] {
        if (shown) shown.get()->removeFromParent();
        if (t->has && !t->has()) return;
        if (Stage* s = o->stage()) shown = s->add(make<Tooltip>(o, *t));
    });
}

void setWords(DisplayObject* o, Fn<Markup()> text, TooltipManager::Place place, float maxWidth) {
    auto tip = make<Tip>();
    tip->place = place;
    tip->delay = 0.2f;
    tip->has = [text] { return !text().text.empty(); };
    tip->build = [text = std::move(text), maxWidth] {
        auto label = make<Label>("", TextStyle{.size = 14, .color = Ink, .align = Align::Center});
        label->set(text());
        if (label->width() > maxWidth) {
            label->style.wrap = maxWidth;
            label->style.wrap = std::ceil(label->layout().width()) + 1;  // no wider than its longest line
        }
        return label;
    };
    setTip(o, tip);
}

}  // namespace

void TooltipManager::addTooltip(DisplayObject* object, Markup text, Place place, float maxWidth) {
    if (text.text.empty()) return setTip(object, nullptr);
    setWords(
        object, [text = std::move(text)] { return text; }, place, maxWidth);
}
void TooltipManager::addTooltip(DisplayObject* object, Fn<std::string()> text, Place place, float maxWidth) {
    setWords(
        object,
        [text = std::move(text)] {
            return Markup{text(), {}};
        },
        place, maxWidth);
}
void TooltipManager::offWhile(core::UIBitmapButton& button, Fn<std::string()> why, std::string usual) {
    button.off = [why] { return !why().empty(); };
    addTooltip(&button, [why, usual = std::move(usual)] {
        const std::string reason = why();
        return reason.empty() ? usual : reason;
    });
}
void TooltipManager::addSpecialTooltip(DisplayObject* object, Fn<Ref<DisplayObject>()> build, Point offset) {
    auto tip = make<Tip>();
    tip->build = std::move(build);
    tip->offset = offset;
    setTip(object, tip);
}

}  // namespace tamlings
