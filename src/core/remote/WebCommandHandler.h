// The request that carries a command to the web server, and the older commands, which are answered by one
// object {success, data, msg}:
//   WebCommandHandler::sendCommand(this, "/gift/counts/", {.onComplete = [this](const Value& reply) {...}});
// All others go through WebCommandManager.
#pragma once
#include "core/core.h"

namespace core {

struct OldWebCommand {
    Fn<void(const Value& reply)> onComplete;
    Fn<void()> onFail;                    // no reply that can be read, or one without:
    bool requireSuccess = true;           // its "success"
    std::vector<std::string> expectData;  // these members of its "data"
    bool logURL = true, logResponse = false;
};

class WebCommandHandler {
public:
    // Holds from the next command on. The variables ("PHPSESSID=...") go with each of them.
    static void init(std::string baseURL, std::vector<std::string> appendVars = {});
    // Gets the replies that tell of the session's end; else they are replies like others. init() removes it.
    static void onSessionExpired(Object* owner, Fn<void()> handler);
    // Answers to all commands from here on are only told while this object lives: later ones are about a
    // player who has left.
    static void answerTo(Object* game);
    static const std::string& baseURL();
    // Answers may come in another order than their commands, which are numbered as they are sent. These are
    // the numbers of the latest command, and of the one whose answer is being told now; outside of any answer
    // it is that of the next command.
    static int64_t sent();
    static int64_t answering();
    static Fn<void(HttpReply&)> numbered(Fn<void(HttpReply&)> answer);  // to a request that is sent now
    // The path as the log may show it: without what follows its "?", and of commands about accounts the name
    // only, since their arguments let others in ("/auth/add_apple_device_token/...").
    static std::string withoutSecrets(const std::string& path);

    static void sendCommand(Object* owner, std::string path, OldWebCommand command = {});

private:
    friend class WebCommandManager;
    struct Request {
        std::string path;
        HttpForm form;
        bool https = false;  // whatever the base address says
        bool old = false;
        OldWebCommand how;
    };
    static void send(Request request);
    static void handle(const Request& request, double sent, const HttpReply& reply);
};

}  // namespace core
