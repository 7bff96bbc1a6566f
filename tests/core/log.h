// Collects everything that is logged while it lives, as the console window gets it.
#pragma once
#include "core/console/Console.h"
#include "test.h"

struct Listener : Object {};

struct Log {
    std::string text;
    Log() {
        core::Console::attach(window.get(), [this](int, const std::string& line) { text += line + "\n"; });
    }
    ~Log() { core::Console::detach(); }
    bool has(std::string_view part) const { return text.find(part) != text.npos; }
    int count(std::string_view part) const {
        int n = 0;
        for (size_t at = 0; (at = text.find(part, at)) != text.npos; ++at) ++n;
        return n;
    }

private:
    Ref<Listener> window = make<Listener>();
};
