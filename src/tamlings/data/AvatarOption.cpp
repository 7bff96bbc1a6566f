/*
 * Copies one avatar choice from the server's object into plain fields, once, at construction;
 * there is no update method, so later data needs a new object.
 */
#include "tamlings/data/AvatarOption.h"

namespace tamlings {

AvatarOption::AvatarOption(const Value& data) {
    data.read("avatar_id", avatarID);
    data.read("order", order);
    data.read("type", type);
    data.read("sex", sex);
    data.read("name", name);
    data.read("filename", filename);
    data.read("preview", preview);
    data.read("maker", maker);
    data.read("sprite", sprite);
    data.read("unlocked", unlocked);
    data.read("unlockable", unlockable);
    data.read("random", random);
}

}  // namespace tamlings
