// Faults that the sandbox shows when a test asks for them.
#pragma once
#include <string>
#include "platform/data/value.h"

namespace sandbox {

struct Mood {
    bool refuse = false;  // a command: status 503; a line server: nobody can connect
    bool drop = false;    // hangs up instead of answering
    // A command's answer ends in its middle; lines come in pieces, cut inside a letter and inside their CR
    // LF.
    bool cut = false;
    double delay = 0;    // seconds
    std::string reply;   // says this instead, whatever it is
    bool empty = false;  // says nothing instead
    bool twice = false;  // every message of a command's answer comes two times, and every line
    int status = 0;      // of a command's answer, instead of 200; from 300 on the reply is where else to ask
    int times = 0;       // then it is over; 0: lasts
};
// For all commands whose path begins like this, or for the line server of this name.
void setMood(const std::string& where, const Mood& mood);
Mood takeMood(const std::string& where);  // counts as one time
void forgetMoods();

}  // namespace sandbox
