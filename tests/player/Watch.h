// Watches the game for faults that no player should meet. Reports each once, with the actions that led to it.
#pragma once
#include <deque>
#include <map>
#include <set>
#include <string>
#include "driver.h"
#include "test.h"

// The sanitizers are slow, keep freed memory for a while, and need much for themselves.
#ifdef __SANITIZE_ADDRESS__
constexpr bool sanitized = true;
#else
constexpr bool sanitized = false;
#endif

// The values of the player that the game shows differently from the server, and how.
std::map<std::string, std::string> differences(DisplayObject& stage, const Value& server);

class Watch : public Object {
public:
    explicit Watch(int seed) : seed_(seed) {}
    ~Watch() override;
    void follow(Driver& game);  // watches this game from now on, instead of the last one
    void leave();

    void did(const std::string& what);                       // reported with the next faults
    void fault(const std::string& what, bool drawn = true);  // drawn: with a picture of the stage
    void trouble(double seconds);                            // expects errors for so long
    bool calm() const { return gameTime() > troubleUntil_; }
    void sees(const std::string& what) { ++seen_[what]; }  // a screen or a zone, for the report
    void look(const std::set<std::string>& odd);           // reports only what is still there the next time
    // Call it at quiet moments in the world. The number of objects must not keep growing, and the game must
    // show what the server knows.
    void rest(const Value& server);

    void thinks() { frameBegan_ = 0; }  // excludes the player's own work from the time of a frame
    std::string report() const;
    int faults() const { return int(counts_.size()); }

private:
    void compare(const Value& server);
    void hear(const std::string& line);
    void frame();
    struct Slow {
        double seconds = 0;
        std::string when;
    };
    const int seed_;
    Driver* game_ = nullptr;
    struct Done {
        double at;
        std::string what;
        int times = 1;
    };
    std::deque<Done> deeds_;
    std::map<std::string, int> counts_;  // by fault
    std::map<std::string, int> seen_;
    std::set<std::string> odd_;
    std::map<std::string, std::string> different_;
    double looked_ = 0;
    double troubleUntil_ = -1;
    double frameBegan_ = 0;  // processor time, in seconds
    int64_t frames_ = 0;
    std::pair<size_t, std::string> mostMemory_;  // megabytes, and their use
    Slow slowest_;
    struct Census {
        int alive = 0;
        std::string classes;
        size_t memory = 0;
    };
    std::vector<Census> rests_;
};
