#include "tamlings/ui/training/LevelUpStatsPanel.h"
#include <algorithm>
#include <cmath>
#include "core/sound/SoundManager.h"

namespace tamlings {

static void play(const char* sound, int startOffset = 0) {
    core::SoundManager::playSFX(std::string("/game/assets/sfx/ui/training/") + sound, startOffset);
}

struct LevelUpStatsPanel::Row : core::Panel {
    float counted = 0;
    const int32_t gain;
    int32_t bonus = 0;
    bool lit = false;  // the light is on this row

    Row(int stat, int32_t value, int32_t gain) : gain(gain) {
        frame("ContentBGDark", 0, 0, 225, 43);
        gold_ = frame("ContentBGGold", 0, 0, 225, 43);
        icon(STATS[stat].icon, 22, 21, core::Middle, 1.15f);
        text(STATS[stat].name, 42, 21, 14, White, Align::Left)->maxWidth = 100;
        text(std::to_string(value), 178, 21, 19, White, Align::Right)->maxWidth = 44;
        gain_ = text([this] { return "+" + std::to_string(std::lround(counted) + bonus); }, 185, 21, 18,
                     Fresh, Align::Left);
        gain_->maxWidth = 36;
    }

private:
    void paint(Recorder& recorder) override {
        gold_->visible = lit || bonus;
        gain_->style.color = bonus ? Gold : Fresh;
        gain_->visible = counted > 0 || bonus;
        Panel::paint(recorder);
    }
    Ref<Picture> gold_;
    Ref<core::Text> gain_;
};

LevelUpStatsPanel::LevelUpStatsPanel(const Tamling& before, const Value& gains) {
    frame("ButtonBGDarkLightBlue3Corner", 0, 0, 485, 179);
    frame("ContentBGLight", 8, 22, 469, 149);
    text("Stats", 14, 13, 14, White, Align::Left);
    int32_t largest = 0;
    for (int stat = 0; stat < Stat::Count; ++stat) {
        const int32_t gain = gains[STATS[stat].key].toInt();
        rows_.push_back(put(make<Row>(stat, before.stat(stat), gain), 14 + 232 * float(stat / 3),
                            28 + 46 * float(stat % 3)));
        largest = std::max(largest, gain);
    }
    most_ = largest < 10 ? 9 : largest + dice().whole(0, 4);
}

void LevelUpStatsPanel::countUp() { counting_ = count(); }
Script LevelUpStatsPanel::count() {
    for (const auto& row : rows_) {
        const TweenFields full{{&row->counted, double(row->gain)}};
        co_await tween(row, 0.2 + 0.4 * std::max(0, row->gain) / most_, full);
        if (row->gain) play("train_bonuspoint.mp3");
    }
}
void LevelUpStatsPanel::complete() {
    if (counting_.running()) {
        counting_.stop();
        for (const auto& row : rows_) {
            stopTweens(row);
            row->counted = float(row->gain);
        }
    }
    if (!cycling_.running()) return;
    cycling_.stop();
    for (const int stat : left_) reveal(stat);
    finish();
}

// ---- the bonus

void LevelUpStatsPanel::showBonus(const Value& points) {
    for (const auto& [key, hash, amount] : points.members()) {
        const int stat = statOf(key);
        if (stat < 0 || !points_.emplace(stat, amount.toInt()).second) continue;
        left_.push_back(stat);
    }
    cycling_ = cycle();
}
void LevelUpStatsPanel::reveal(int stat) { rows_[size_t(stat)]->bonus = points_[stat]; }
void LevelUpStatsPanel::finish() {
    left_.clear();
    for (const auto& row : rows_) row->lit = false;
    play("train_bonuspoint.mp3");
    signalBonusDone.emit();
}

// The light goes round at full speed, and finds all stats but the last. Then it slows down until it stops at
// that.
Script LevelUpStatsPanel::cycle() {
    constexpr int slowest = 450, round = 14;
    const size_t all = left_.size();
    const size_t atOnce = all == Stat::Count ? 2 : 1;  // how many remain for the end
    int delay = 80, next = round, at = 0;
    rows_[0]->lit = true;
    for (int tick = 1; !left_.empty(); ++tick) {
        co_await seconds(delay / 1000.);
        rows_[size_t(at)]->lit = false;
        do {
            at = (at + 1) % Stat::Count;
        } while (rows_[size_t(at)]->bonus);
        rows_[size_t(at)]->lit = true;

        if (left_.size() > atOnce) {
            if (tick >= next && at == left_.back()) {
                reveal(at);
                left_.pop_back();
                if (left_.size() > atOnce) {
                    next += round;
                    delay += 20;
                }
                play("train_bonuspoint.mp3");
                continue;
            }
        } else if (delay < slowest) {
            delay = std::min(slowest, delay + 30);
        } else if (at == left_.front()) {
            break;
        }
        play("train_cycle.mp3", 40);
    }
    for (const int stat : left_) reveal(stat);
    finish();
}

}  // namespace tamlings
