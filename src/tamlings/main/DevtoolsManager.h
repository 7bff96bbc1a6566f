// Keys, and commands for the console, to develop and to look after the game. Some commands are there in every
// session, the others for the staff.
#pragma once
#include "core/remote/QFSocket.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class DevtoolsManager : public Object {
public:
    DevtoolsManager();
    // Developers get every command: the players below, and programs that were started with these features.
    void initDevFeatures();
    static inline std::vector<int32_t> developers{};  // the players; whoever runs the game fills this in

private:
    struct Command;
    static const Command commands[];
    void addCommands(bool staff);
    void addDeveloperCommands();
    void askSocialNetwork();
    void trySocket(const std::vector<std::string>& words);
    Ref<core::QFSocket> socket_;  // that somebody tries out
};

}  // namespace tamlings
