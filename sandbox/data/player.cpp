#include "sandbox/data/player.h"

namespace sandbox {

static Value each(const Value& list, Value (*complete)(Value)) {
    Value all = Value::list();
    for (const Value& item : list.items()) all.add(complete(item));
    return all;
}

Value initialInfo(Value data) {
    Value player = data["PLAYER"];
    const Value tamlings = each(player["tamlings"], creature);
    data.set("PLAYER", player.set("tamlings", tamlings));
    Value team = Value::list();
    for (const Value& tamling : tamlings.items())
        if (tamling["order"].toInt() >= 0) team.add(tamling);
    data.set("PLAYER_TEAM", team);

    data.set("FRIENDS", each(data["FRIENDS"], [](Value person) {
                 Value teams = Value::object();  // by edition
                 for (const auto& [edition, hash, list] : person["tamlings"].members())
                     teams.set(edition, each(list, [](Value t) { return preview(t); }));
                 return person.has("tamlings") ? person.set("tamlings", teams) : person;
             }));

    Value messages = Value::list();
    for (const auto& [type, hash, content] : data.members())
        if (type[0] < 'a')
            messages.add(Value::list({type, true, content}));  // small ones are the sandbox's own
    return messages;
}

}  // namespace sandbox
