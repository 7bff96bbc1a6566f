// The request that carries a command to the web server, and the older commands, which are answered by one
// object {success, data, msg}:
//   WebCommandHandler::sendCommand(this, "/gift/counts/", {.onComplete = [this](const Value& reply) {...}});
// All others go through WebCommandManager.
#pragma once
#include "core/core.h"

namespace core {

struct OldWebCommand {
    Fn<void(const Value& reply)> onComplete;
    Fn<void()> onFail;                    // no reply that can be read, or one that lacks what follows
    bool requireSuccess = true;           // "success" must be true
    std::vector<std::string> expectData;  // members that "data" must have, if it comes
    bool logURL = true, logResponse = false;
};

class WebCommandHandler {
public:
    // Holds from the next command on. The variables ("PHPSESSID=...") go with each of them.
    static void init(std::string baseURL, std::vector<std::string> appendVars = {});
    // Called instead of the sender when a reply says that the session has ended. init() removes it.
    static void onSessionExpired(Object* owner, Fn<void()> handler);
    // From here on, answers are dropped once this object has gone: they are about a player who has left.
    static void answerTo(Object* game);
    static const std::string& baseURL();
    // Commands are numbered as they are sent, since their answers may come in another order. sent() is the
    // number of the latest command, answering() that of the command whose answer is being handled, or else of
    // the next.
    static int64_t sent();
    static int64_t answering();
    static Fn<void(HttpReply&)> numbered(Fn<void(HttpReply&)> answer);  // to a request that is sent now
    // The path for the log: without what follows its "?", and of commands about accounts only the name, since
    // their arguments are secrets ("/auth/add_apple_device_token/...").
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

// Which answer was the last to tell of something. A command that was under way at that time may have been
// obeyed before or after it: nobody here knows which of the two answers is the newer one.
class LastWord {
public:
    void tell();             // the answer that is being handled tells of it
    bool overtaken() const;  // whether another one did while that answer was under way

private:
    int64_t by_ = 0, sent_ = 0;  // its command, and the latest one at that time
    bool overtaken_ = false;
};

}  // namespace core
