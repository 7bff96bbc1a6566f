// Measures all limits, or those whose names contain the given word. Fails if one is missed.
#include "bench.h"
#include "core/data/GameGlobals.h"
#include "gallery/gallery.h"
#include "platform/data/json.h"
#include "tamlings/main/TamlingsMain.h"
#include <cstdio>

std::vector<Budget>& budgets() {
    static std::vector<Budget> all;
    return all;
}

static int firstPicture() {
    App app;
    gallery::open(app);
    app.step(0);
    return 0;
}

static int chooser() {  // waits, in real time, until the account chooser takes clicks
    App app;
    const char* nowhere = "https://127.0.0.1:1";
    app.stage->add(make<tamlings::TamlingsMain>(Value().set("base_url", nowhere).set("cdn_url", nowhere)));
    app.frame.add(&app, [&app] {
        if (app.stage->under({500, 280})->hand) app.quit();
    });
    app.run();
    return 0;
}

// Reads the sandbox's addresses, because it has the pictures.
static void useServer(const std::string& line) {
    const Value sandbox = parseJson(line).value;
    httpTrust(sandbox["authority"].toText());
    core::GameGlobals::cdnURL = "https://127.0.0.1:" + sandbox["web"].toText();
}

int main(int argc, char** argv) {
    const std::vector<std::string> words(argv + 1, argv + argc);
    std::string only;
    for (const std::string& word : words) {
        if (word == "--first-picture") return firstPicture();
        if (word == "--chooser") return chooser();
        if (word.starts_with("--sandbox="))
            useServer(word.substr(10));
        else
            only = word;
    }
    int measured = 0, missed = 0;
    for (const Budget& budget : budgets()) {
        if (budget.name.find(only) == budget.name.npos) continue;
        ++measured;
        remark.clear();
        const double got = budget.measure();
        const bool good = got <= budget.limit;
        missed += !good;
        if (!remark.empty()) remark = "  (" + remark + ")";
        std::printf("%-6s %-70s %8.2f of %g %s%s\n", good ? "ok" : "MISSED", budget.name.c_str(), got,
                    budget.limit, budget.unit.c_str(), remark.c_str());
        std::fflush(stdout);
    }
    if (!measured) std::printf("There is no limit whose name contains \"%s\".\n", only.c_str());
    return missed || !measured;
}
