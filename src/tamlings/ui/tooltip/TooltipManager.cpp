#include "tamlings/ui/tooltip/TooltipManager.h"
#include <algorithm>
#include <cmath>
#include "core/display/StageProxy.h"

namespace tamlings {
namespace {

struct Tip final : Object {  // an object's tooltip, kept alive by the object's listeners
    Fn<Ref<DisplayObject>()> build;
    Fn<std::string()> words;  // the present text; null if it is not a text
    TooltipManager::Place place = TooltipManager::AtPointer;
    Point offset{20, 5};
    Point margin{11, 3};  // around what it shows
    float delay = 0;
};

class Tooltip final : public Container {
public:
    const Weak<DisplayObject> object;

    Tooltip(DisplayObject* owner, const Ref<Tip>& tip) : object(owner), box_(add(make<Container>())) {
        name = "tooltip";
        pointer = pointerChildren = false;
        box_->filters = {Filter::innerGlow(0x33000000, 5, 2), Filter::shadow(2, 90, 0x66000000, 6, 1.5f)};
        fill(tip);
        const auto end = [this] { removeFromParent(); };
        owner->on(Out, this, end);
        owner->on(RemovedFromStage, this, end);
        alpha = 0;
        tween(this, 0.2, {.alpha = 1}, {.delay = tip->delay});
    }
    void fill(const Ref<Tip>& tip) {
        tip_ = tip;
        words_ = tip->words ? tip->words() : "";
        box_->visible = !tip->words || !words_.empty();
        const auto content = tip->build();
        const Rect size = content->bounds();
        width_ = std::ceil(size.w + 2 * tip->margin.x);
        height_ = std::ceil(size.h + 2 * tip->margin.y);
        content->x += tip->margin.x - size.x;
        content->y += tip->margin.y - size.y;
        auto card = make<Shape>();
        card->fill(Gradient::linear({0, 0}, {0, height_}, {{0, White}, {1, 0xffd7d7d7}}))
            .roundRect(0, 0, width_, height_, 3);
        arrow_ = make<Shape>();  // drawn for the upper edge, then turned
        arrow_->fill(White).path({{-6, 0}, {0, -point}, {6, 0}}, true);
        arrow_->visible = tip->place != TooltipManager::AtPointer;
        box_->removeAll();
        box_->add(card);
        box_->add(arrow_);
        box_->add(content);
    }

protected:
    void paint(Recorder& recorder) override {                    // follows the object and the pointer
        if (tip_->words && tip_->words() != words_) fill(tip_);  // the record under it has changed
        if (object) arrange(*stage(), object.get()->stageBounds());
        Container::paint(recorder);
    }

private:
    void arrange(const Stage& stage, const Rect& target) {
        const float scale = core::StageProxy::scale(), width = width_ * scale, height = height_ * scale;
        const float right = float(stage.width()) - width - 2, bottom = float(stage.height()) - height - 2;
        const Point mouse = stage.pointer();
        const float gap = (point + 5) * scale;
        const float over = target.y - height - gap, under = target.bottom() + gap;
        // Above or below the object, where there is room.
        const bool above = tip_->place == TooltipManager::Above ? over >= 2 : under > bottom;
        float x = target.x + target.w / 2 - width / 2, y = above ? over : under;
        if (tip_->place == TooltipManager::AtPointer) {
            const Point offset = tip_->offset;
            x = mouse.x + offset.x <= right ? mouse.x + offset.x : mouse.x - width - 20;
            y = mouse.y + offset.y <= bottom ? mouse.y + offset.y : mouse.y - height - 5;
        }
        box_->scaleX = box_->scaleY = scale;
        box_->x = std::round(std::max(2.f, std::min(x, right)));
        box_->y = std::round(std::max(2.f, std::min(y, bottom)));
        arrow_->x = std::clamp(std::round((target.x + target.w / 2 - box_->x) / scale), 14.f, width_ - 14);
        arrow_->y = above ? height_ : 0;
        arrow_->scaleY = above ? -1 : 1;
        arrow_->color = above ? ColorTransform{lower, lower, lower} : ColorTransform{};
    }
    static constexpr float point = 12;            // the arrow's height
    static constexpr float lower = 0xd7 / 255.f;  // how bright the card is at its lower edge
    const Ref<Container> box_;
    Ref<Shape> arrow_;
    Ref<Tip> tip_;
    std::string words_;
    float width_, height_;
};
Weak<Tooltip> shown;  // the only one

// Asks an object for its tooltip. The object's own listener answers, so no list of all tooltips is needed.
struct Question : Event {
    Ref<Tip> answer;
};
constexpr EventType<Question> whichTip{"which-tip", false};

void setTip(DisplayObject* object, const Ref<Tip>& tip) {
    Question question;
    object->emit(whichTip, question);
    if (question.answer) {
        object->off(whichTip, question.answer.get());
        object->off(Over, question.answer.get());
    }
    const Ref<Tooltip> now = shown && shown.get()->object.get() == object ? shown.lock() : nullptr;
    if (!tip) {
        if (now) now->removeFromParent();
        return;
    }
    if (now) now->fill(tip);
    object->on(whichTip, tip.get(), [tip](Question& question) { question.answer = tip; });
    object->on(Over, tip.get(), [object, tip = tip.get()] {
        if (shown) shown.get()->removeFromParent();
        if (tip->words && tip->words().empty()) return;
        if (Stage* stage = object->stage()) shown = stage->add(make<Tooltip>(object, Ref<Tip>(tip)));
    });
}

}  // namespace

void TooltipManager::addTooltip(DisplayObject* object, Markup text, Place place, float maxWidth) {
    if (text.text.empty()) return setTip(object, nullptr);
    addTooltip(
        object, [text = std::move(text)] { return text; }, place, maxWidth);
}
void TooltipManager::addTooltip(DisplayObject* object, Fn<Markup()> text, Place place, float maxWidth) {
    auto tip = make<Tip>();
    tip->place = place;
    tip->delay = 0.2f;
    tip->words = [text] { return text().text; };
    tip->build = [text = std::move(text), maxWidth] {
        auto label = make<Label>(
            "",
            TextStyle{.size = 12, .color = TooltipManager::letters, .align = Align::Center, .leading = -2});
        label->set(text());
        if (label->width() > maxWidth) {
            label->style.wrap = maxWidth;
            label->style.wrap = std::ceil(label->layout().width()) + 1;  // as wide as its longest line
        }
        return label;
    };
    setTip(object, tip);
}
void TooltipManager::offWhile(core::UIBitmapButton& button, Fn<std::string()> why, std::string usual) {
    button.offWhile = [why] { return !why().empty(); };
    addTooltip(&button, [why, usual = std::move(usual)] {
        const std::string reason = why();
        return reason.empty() ? usual : reason;
    });
}
void TooltipManager::addSpecialTooltip(DisplayObject* object, Fn<Ref<DisplayObject>()> build, Point offset) {
    auto tip = make<Tip>();
    tip->build = std::move(build);
    tip->offset = offset;
    tip->margin.x = 9;
    setTip(object, tip);
}

}  // namespace tamlings
