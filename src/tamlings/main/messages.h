// Which record takes which message of the server. The start listens for all of them, as long as the game
// runs.
#pragma once
#include <span>
#include "tamlings/tamlings.h"

namespace tamlings {

struct RecordMessage {
    const char* type;
    bool evenFailed;  // its data count whatever its success flag says
    void (*apply)(const Value& data);
};
std::span<const RecordMessage> recordMessages();

void applyMessage(std::string_view type, bool success, const Value& data);

}  // namespace tamlings
