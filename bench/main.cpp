// Measures the budgets, or only those whose names hold the word given; fails if one is missed.
#include "bench.h"
#include "gallery/gallery.h"
#include "tamlings/main/TamlingsMain.h"
#include <cstdio>
#include <cstring>

static std::vector<const Budget*>& budgets() {
    static std::vector<const Budget*> all;
    return all;
}
Budget::Budget(const char* n, double l, const char* u, double (*m)())
    : name(n), unit(u), limit(l), measure(m) {
    budgets().push_back(this);
}

static int firstPicture() {
    App app;
    gallery::open(app);
    app.step(0);
    return 0;
}

static int chooser() {  // until it has slid in and can be clicked, in real frames; nobody answers
    App app;
    const char* nowhere = "https://127.0.0.1:1";
    app.stage->add(make<tamlings::TamlingsMain>(Value().set("base_url", nowhere).set("cdn_url", nowhere)));
    app.frame.add(&app, [&app] {
        if (app.stage->under({500, 280})->hand) app.quit();
    });
    app.run();
    return 0;
}

int main(int argc, char** argv) {
    if (argc > 1 && !std::strcmp(argv[1], "--first-picture")) return firstPicture();
    if (argc > 1 && !std::strcmp(argv[1], "--chooser")) return chooser();
    int missed = 0;
    for (const Budget* b : budgets()) {
        if (argc > 1 && !std::strstr(b->name, argv[1])) continue;
        const double got = b->measure();
        const bool good = got <= b->limit;
        missed += !good;
        std::printf("%-6s %-58s %8.3f of %g %s\n", good ? "ok" : "MISSED", b->name, got, b->limit, b->unit);
        std::fflush(stdout);
    }
    return missed ? 1 : 0;
}
