// The game's servers for one test, each time with a fresh memory:
//   Sandbox box;
//   WebCommandManager::init(box.url, {"PHPSESSID=" + box.enter()});
//   box.set(Value().set("minor_currency", 5));
//   box.misbehave("/map/harvest/", {.delay = 0.5});
#pragma once
#include <map>
#include "platform/data/json.h"
#include "sandbox/moods.h"

class Sandbox {
public:
    // From now on the program's web requests trust this server. For options see sandbox/main.cpp; without
    // --players new accounts start as "advanced".
    explicit Sandbox(const std::vector<std::string>& options = {});
    ~Sandbox();   // a clean end
    void kill();  // a crash
    Sandbox(const Sandbox&) = delete;
    std::string url;                   // for commands and content
    std::map<std::string, int> lines;  // ports on 127.0.0.1, by server name

    // where: the beginning of a command's path, or the name of a line server.
    void misbehave(std::string_view where, const sandbox::Mood& mood);
    void answer(std::string_view path, const platform::Value& reply) {  // instead of the sandbox's own
        misbehave(path, {.reply = platform::toJson(reply)});
    }
    void behave();

    // Logs in without an account, as "new" or "advanced", and returns the session. Later calls return the
    // same player.
    std::string enter(const std::string& as = "advanced", const std::string& session = "me");
    platform::Value player();                  // the latest player's state
    void set(const platform::Value& members);  // changes members of it
    void pass(double seconds);                 // moves its clock
    void dice(int seed);
    platform::Value ask(std::string_view path, const std::string& form = "");  // any command, at once

    // For the driver. Moves the clocks of all running sandboxes, waits until they have nothing left to do,
    // and returns the number of answers that they delay.
    static int passAll(double seconds);
    static bool runs();                               // whether any sandbox runs
    static constexpr int64_t begins = 1'700'000'000;  // start of their clocks, in seconds since 1970

private:
    void end(int signal);
    int program_ = 0, clock_ = -1;
    void* connection_;
};
