// Films as a broken or hostile server might send them.
#include "platform/data/file.h"
#include "platform/video/film.h"
#include "fuzz.h"

static std::string brighter() {
    std::string film;
    readFile("tests/platform/brighter.ivf", film);
    return film;
}

EXAMPLES(brighter())
TRY {
    Film film{std::string(bytes)};
    for (int i = 0; i < 5 && !film.over(); ++i) film.read(i * 0.5, 6);
}
