// The way to the web server. A command is answered by a list of messages: its RESULT goes to the sender, all
// others to those who listen for their type, in their order.
//   WebCommandManager::sendCommand(this, "/map/harvest/" + place, {.onResult = [this](auto& r) {...}});
//   WebCommandManager::listen("PLAYER", this, [this](const WebCommandEvent& e) { update(e.data); });
// Both end with their owner. A text that somebody has typed or named goes into a path as encodeSegment(text).
#pragma once
#include "core/core.h"

namespace core {

struct WebCommandEvent {
    std::string type;
    bool success;
    Value data;  // an empty object if the message has none; "msg" tells the player why there is no success
};

struct WebCommand {
    Fn<void(const WebCommandEvent&)> onResult;   // also a refusal
    Fn<void(const WebCommandEvent&)> onMessage;  // each one of this answer, before all others hear it
    Fn<bool(const WebCommandEvent&)> drops;      // whether nobody shall hear a message of this answer
    Fn<void()> onComplete;                       // every message has found its listeners
    Fn<void()> onFail;                           // no reply that can be read
    HttpForm form;                               // posted with it: {{"uid", id}, {"password", word}}
    bool https = false;                          // even where the server's address begins with http:
    bool logURL = true, logResponse = false;
};

class WebCommandManager {
public:
    // Holds from the next command on. The variables ("PHPSESSID=...") go with each of them; listeners stay.
    static void init(std::string baseURL, std::vector<std::string> appendVars = {});

    static void sendCommand(Object* owner, std::string path, WebCommand command = {});
    static void sendCommand(std::string path);  // only for the messages of its reply
    static void listen(std::string_view type, Object* owner, Fn<void(const WebCommandEvent&)> listener);
    static void unlisten(std::string_view type, const Object* owner);

    // Messages that came another way. Only the callbacks count; an empty list calls none of them.
    static void processMessages(const Value& messages, Object* owner = nullptr, WebCommand command = {});
    static void logRemote(std::string type, const Value& report);  // for the server's own log

private:
    static void dispatch(const Value& messages, const WebCommand& command, const char* source);
};

}  // namespace core
