// What the people of the world say: data/talk.json holds pages and answers, by person and topic.
#include "sandbox/commands.h"

namespace sandbox {

static Value talk(const Call& call) {
    static const Value people = readJson("sandbox/data/talk.json");
    const Value* who = &people.at(call.word(0));
    if (who->isText()) who = &people.at(who->text());  // says the same as somebody else
    const Value& said = who->at(call.word(1));
    if (said.isNull()) throw Refusal{"Nobody has anything to say."};

    Value pages = Value::list(), choices = Value::list();
    for (const Value& part : said.items()) {
        if (part.isText()) pages.add(part);
        for (const auto& [response, hash, text] : part.members())
            choices.add(Value().set("response_name", response).set("text", text));
    }
    return answer({{"response", Value().set("response_texts", pages).set("choices", choices)}});
}

static const Commands commands{{"/npc/talk", talk}};

}  // namespace sandbox
