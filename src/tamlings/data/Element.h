// What a creature is made of, and which element beats which.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

// 1 water, 2 fire, 3 nature, 4 wind, 5 earth, 6 lightning, 7 physical, 8 status effect; 9 to 17 are pairs.
struct ElementInfo {
    struct Ids {
        uint8_t id[2] = {};  // 0: none
        const uint8_t* begin() const { return id; }
        const uint8_t* end() const { return id + (id[0] != 0) + (id[1] != 0); }
    };
    int id = 0;
    const char *name = "", *display = "";
    Ids strong, weak;  // whom it beats, who beats it
    Ids elements;      // the base elements it is made of
};
const ElementInfo& elementInfo(int id);                       // an empty one for an id that does not exist
std::string elementSign(int id, const char* size = "small");  // its picture; also "large", "huge"; 0 is all

// The element filters of lists: 0 passes everything, 1 to 6 what has this element, 9 all pairs.
bool passesFilter(int filter, int elementId);

// A creature's element as the server names it.
struct Element {
    int32_t elementID = 0;
    std::string name = "n/a", archetype = "n/a";
    void update(const Value& data);  // the object, or only the id
};

}  // namespace tamlings
