// Answers of the servers.
#include "platform/data/json.h"
#include "fuzz.h"

EXAMPLES(
    R"([["RESULT",true,{"id":-9007199254740993,"accuracy":0.95,"name":"Zo\u00eb \ud83d\ude00\n","list":[]}]])")
TRY {
    const Parsed parsed = parseJson(bytes);
    if (!parsed) return;
    const Parsed again = parseJson(toJson(parsed.value));
    if (!again || toJson(again.value, true) != toJson(parsed.value, true)) std::abort();
}
