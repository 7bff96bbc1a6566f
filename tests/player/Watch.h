// Looks over the player's shoulder: notes what nobody should meet, each thing once, with what led to it.
#pragma once
#include <deque>
#include <map>
#include <set>
#include <string>
#include "driver.h"
#include "test.h"

// What the game shows of the player otherwise than the server knows it, and how.
std::map<std::string, std::string> differences(DisplayObject& stage, const Value& server);

class Watch : public Object {
public:
    explicit Watch(int seed) : seed_(seed) {}
    ~Watch() override;
    void follow(Driver& game);  // from here on; the next game takes the place of the last one
    void leave();

    void did(const std::string& what);                       // it is told with the next faults
    void fault(const std::string& what, bool drawn = true);  // drawn: with a picture of the stage
    void trouble(double seconds);                            // the network is bad for so long: errors are due
    bool calm() const { return gameTime() > troubleUntil_; }
    void sees(const std::string& what) { ++seen_[what]; }  // a screen, a zone; told in the report
    void look(const std::set<std::string>& odd);  // what was there the last time, too, is no passing moment
    // A quiet moment in the world: what lives now must not grow for ever, and what the game shows of the player
    // is what the server knows.
    void rest(const Value& server);

    void thinks() { frameBegan_ = 0; }  // what comes before the next frame is not the game's own time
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
    std::map<std::string, int> counts_;  // of each fault
    std::map<std::string, int> seen_;
    std::set<std::string> odd_;
    std::map<std::string, std::string> different_;
    double looked_ = 0;
    double troubleUntil_ = -1;
    double frameBegan_ = 0;  // seconds of the processor
    int64_t frames_ = 0;
    std::pair<size_t, std::string> mostMemory_;  // megabytes, and what they were for
    Slow slowest_;
    struct Census {
        int alive = 0;
        std::string classes;
        size_t memory = 0;
    };
    std::vector<Census> rests_;
};
