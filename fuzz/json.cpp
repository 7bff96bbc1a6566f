// Answers of the servers.
#include "platform/data/json.h"
#include "fuzz.h"

EXAMPLES(
    R"([["RESULT",true,{"id":-9007199254740993,"accuracy":0.95,"name":"Zo\u00eb \ud83d\ude00\n","list":[]}]])")
TRY {
    const Parsed p = parseJson(bytes);
    if (!p) return;
    const Parsed again = parseJson(toJson(p.value));
    if (!again || toJson(again.value, true) != toJson(p.value, true)) std::abort();
}
