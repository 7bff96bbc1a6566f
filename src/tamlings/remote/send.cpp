/*
 * Passes each command to the installed carrier, or reports failure at once with a null value when
 * there is none.
 */
#include "tamlings/remote/send.h"

namespace tamlings {

static Fn<void(Object*, const Command&)> carrier;

void carryCommands(Fn<void(Object*, const Command&)> f) { carrier = std::move(f); }
void send(Object* owner, const Command& command) {
    if (carrier)
        carrier(owner, command);
    else if (command.failed)
        command.failed({});
}

}  // namespace tamlings
