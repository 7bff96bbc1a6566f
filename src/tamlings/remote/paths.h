// Puts texts from outside into addresses, so that they can change neither the server nor the command.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

// A picture or sound that the server names: "/noURL" unless it is a path on the content server.
std::string contentPath(std::string_view named);

// A person's picture, which may be on any web server.
std::string portraitPath(std::string_view named);

// commandPath("/npc/talk", {npc.id, response}): "/npc/talk/7/greeting". Each part stays one part, whatever it
// says.
std::string commandPath(std::string command, std::initializer_list<Value> parts);

}  // namespace tamlings
