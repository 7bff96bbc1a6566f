/*
 * Answers which element beats which, where its picture lies and whether it passes a list's filter,
 * all by numeric id. The rules come from one constant table, which elementInfo guards against ids
 * out of range; Element holds what the server says of one creature.
 */
#include "tamlings/data/Element.h"
#include <algorithm>

namespace tamlings {

// The index of a row is its id. A pair joins the lists of its parts: 9 is water and lightning, so
// it beats 2 and 4 and loses to 3 and 5.
static constexpr ElementInfo elements[] = {
    {},
    {1, "water", "Water", {{2}}, {{3}}, {{1}}},
    {2, "fire", "Fire", {{3}}, {{1}}, {{2}}},
    {3, "nature", "Nature", {{1}}, {{2}}, {{3}}},
    {4, "wind", "Wind", {{5}}, {{6}}, {{4}}},
    {5, "earth", "Earth", {{6}}, {{4}}, {{5}}},
    {6, "lightning", "Lightning", {{4}}, {{5}}, {{6}}},
    {7, "physical", "Physical", {}, {}, {{7}}},
    {8, "status effect", "Status Effect", {}, {}, {{8}}},
    {9, "waterlightning", "Water / Lightning", {{2, 4}}, {{3, 5}}, {{1, 6}}},
    {10, "waterwind", "Water / Wind", {{2, 5}}, {{3, 6}}, {{1, 4}}},
    {11, "waterearth", "Water / Earth", {{2, 6}}, {{3, 4}}, {{1, 5}}},
    {12, "firelightning", "Fire / Lightning", {{3, 4}}, {{1, 5}}, {{2, 6}}},
    {13, "firewind", "Fire / Wind", {{3, 5}}, {{1, 6}}, {{2, 4}}},
    {14, "fireearth", "Fire / Earth", {{3, 6}}, {{1, 4}}, {{2, 5}}},
    {15, "naturelightning", "Nature / Lightning", {{1, 4}}, {{2, 5}}, {{3, 6}}},
    {16, "naturewind", "Nature / Wind", {{1, 5}}, {{2, 6}}, {{3, 4}}},
    {17, "natureearth", "Nature / Earth", {{1, 6}}, {{2, 4}}, {{3, 5}}},
};

const ElementInfo& elementInfo(int id) { return elements[id >= 1 && id <= 17 ? id : 0]; }
std::string elementSign(int id, const char* size) {
    return "/game/assets/elements/" + (id ? std::to_string(id) : "all") + "_" + size + ".png";
}

bool passesFilter(int filter, int elementId) {
    if (filter == 0) return true;
    // As a filter, 9 means every pair, not just the element with id 9.
    if (filter == 9) return elementId >= 9 && elementId <= 17;
    const auto& parts = elementInfo(elementId).elements;
    // A pair passes for either part: element 9 has the parts 1 and 6, so filters 1 and 6 both let
    // it through.
    return std::ranges::find(parts, filter) != parts.end();
}

void Element::update(const Value& data) {
    const Value& id = data.isObject() ? data["element_id"] : data;
    // An id that reads as 0 leaves the former element in place.
    if (const int32_t n = id.toInt()) elementID = n;
    data.read("name", name);
    data.read("archetype", archetype);
}

}  // namespace tamlings
