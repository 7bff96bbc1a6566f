// Lists for the effect viewer: everything on the content server.
#include <cstring>
#include <filesystem>
#include <set>
#include "sandbox/commands.h"
#include "sandbox/data/creatures.h"

namespace sandbox {

static const std::string assets = "/game/assets/";

static Value listing(const Call&) {
    std::string xml = "<files>";
    const auto tell = [&](const char* tag, const std::string& path) {
        xml += "<" + std::string(tag) + ">" + path + "</" + tag + ">";
    };
    // Read again for each request, unlike the tables of gameData, so a new manifest shows without
    // a restart.
    const Value manifest = readJson(CONTENT + assets + "effects_manifest.json");
    static const std::set<std::string> viewersOwn{"action_spawn", "action_death", "action_exit"};
    for (const auto& package : manifest.members())
        if (!package.name.starts_with("text_") && !viewersOwn.contains(package.name))
            tell("effect", assets + "effects/" + package.name + ".swf");
    for (auto [tag, folder] : {std::pair("tamling", "tamlings"), std::pair("background", "backgrounds"),
                               std::pair("music", "music")}) {
        // With an error code the iterator does not throw: a folder that is missing gives the end
        // iterator at once, and the list just has no entries for it.
        std::error_code none;
        const std::filesystem::recursive_directory_iterator files(CONTENT + assets + folder, none), end;
        // A failed step also ends the loop. Cutting off CONTENT leaves a path that begins with
        // "/game/assets/", like those of the effects.
        for (auto file = files; file != end; file.increment(none))
            if (file->is_regular_file(none)) tell(tag, file->path().string().substr(std::strlen(CONTENT)));
    }
    return Value::bytes(xml + "</files>");
}

static const Commands commands{{"/game/backend.php", listing}};

}  // namespace sandbox
