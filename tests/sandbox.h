// The game's servers for one test, each time with a fresh memory:
//   Sandbox box;
//   WebCommandManager::init(box.url);
//   box.misbehave("/map/harvest/", {.delay = 0.5});
#pragma once
#include <map>
#include "platform/data/json.h"
#include "sandbox/moods.h"

class Sandbox {
public:
    // The program's web requests trust it from here on. The options are those of sandbox/main.cpp.
    explicit Sandbox(const std::vector<std::string>& options = {});
    ~Sandbox();
    Sandbox(const Sandbox&) = delete;
    std::string url;                   // of commands and of the content
    std::map<std::string, int> lines;  // ports on 127.0.0.1, by the name of their server

    // Where: how a command's path begins, or a line server's name.
    void misbehave(std::string_view where, const sandbox::Mood& mood);
    void answer(std::string_view path, const platform::Value& reply) {  // this instead of its own
        misbehave(path, {.reply = platform::toJson(reply)});
    }
    void behave();
    platform::Value memory();  // what it knows of its player

private:
    platform::Value ask(std::string_view path, const std::string& form = "");
    int program_ = 0;
    void* connection_;
};
