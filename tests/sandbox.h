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
    // The program's web requests trust it from here on. The options are those of sandbox/main.cpp; without
    // --players new accounts begin as "advanced".
    explicit Sandbox(const std::vector<std::string>& options = {});
    ~Sandbox();   // an orderly end
    void kill();  // and a hard one
    Sandbox(const Sandbox&) = delete;
    std::string url;                   // of commands and of the content
    std::map<std::string, int> lines;  // ports on 127.0.0.1, by the name of their server

    // Where: how a command's path begins, or a line server's name.
    void misbehave(std::string_view where, const sandbox::Mood& mood);
    void answer(std::string_view path, const platform::Value& reply) {  // this instead of its own
        misbehave(path, {.reply = platform::toJson(reply)});
    }
    void behave();

    // Logs somebody in without an account, as "new" or "advanced"; tells the session. Once more: the same
    // player.
    std::string enter(const std::string& as = "advanced", const std::string& session = "me");
    platform::Value player();                  // all that it knows of the player who came last
    void set(const platform::Value& members);  // changes members of that
    void pass(double seconds);                 // on its clock
    void dice(int seed);
    platform::Value ask(std::string_view path, const std::string& form = "");  // any command, at once

    // For the driver. Time passes for all that run: it returns when they have nothing left to do, and tells
    // how many answers they delay.
    static int passAll(double seconds);
    static bool runs();                               // any
    static constexpr int64_t begins = 1'700'000'000;  // where their clocks begin, in seconds since 1970

private:
    void end(int signal);
    int program_ = 0, clock_ = -1;
    void* connection_;
};
