// Measures the budgets, or only those whose names hold the word given; fails if one is missed.
#include "bench.h"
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

// A program as small as one can be: a window with a picture and a line of text.
static int firstPicture() {
    auto a = make<App>();
    a->stage->add(make<Picture>(picture("AccountSplash")));
    a->stage->add(make<Label>("Loading", TextStyle{.size = 30, .outline = 3}))->x = 580;
    a->step(0);
    return a->stage->screen().pixel(640, 360).argb >> 24 == 255 ? 0 : 1;
}

int main(int argc, char** argv) {
    if (argc > 1 && !std::strcmp(argv[1], "--first-picture")) return firstPicture();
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
