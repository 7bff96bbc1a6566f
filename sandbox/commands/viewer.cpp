// What the effect viewer can choose from: everything that the content server holds.
#include <cstring>
#include <filesystem>
#include "sandbox/commands.h"
#include "sandbox/data/creatures.h"

namespace sandbox {

static const std::string assets = "/game/assets/";

static Value listing(const Call&) {
    std::string xml = "<files>";
    const auto tell = [&](const char* tag, const std::string& path) {
        xml += "<" + std::string(tag) + ">" + path + "</" + tag + ">";
    };
    const Value manifest = readJson(CONTENT + assets + "effects_manifest.json");
    for (const auto& package : manifest.members())
        if (package.name.starts_with("impact_") || package.name.starts_with("cast_") ||
            package.name.starts_with("magic_"))
            tell("effect", assets + "effects/" + package.name + ".swf");
    for (auto [tag, folder] : {std::pair("tamling", "tamlings"), std::pair("background", "backgrounds"),
                               std::pair("music", "music")}) {
        std::error_code none;
        const std::filesystem::recursive_directory_iterator files(CONTENT + assets + folder, none), end;
        for (auto file = files; file != end; file.increment(none))
            if (file->is_regular_file(none)) tell(tag, file->path().string().substr(std::strlen(CONTENT)));
    }
    return Value::bytes(xml + "</files>");
}

static const Commands commands{{"/game/backend.php", listing}};

}  // namespace sandbox
