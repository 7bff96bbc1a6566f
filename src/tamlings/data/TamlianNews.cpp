/*
 * Keeps the unread news, newest first, and works out what the button of an item does. Lists from
 * the server are merged by timestamp, which identifies an item, and reading takes from the old
 * end.
 */
#include "tamlings/data/TamlianNews.h"
#include <algorithm>

namespace tamlings {

std::vector<std::string> actionWords(std::string_view action) {
    std::vector<std::string> words;
    for (;;) {
        const size_t comma = action.find(',');
        // The last word has no comma behind it, and substr then takes the rest. Even "" yields one
        // word, so action[0] exists for the caller.
        words.emplace_back(action.substr(0, comma));
        if (comma == action.npos) return words;
        action.remove_prefix(comma + 1);
    }
}

void TamlianNewsItem::update(const Value& data) {
    data.read("timestamp", timestamp);
    data.read("image", image);
    data.read("title", title);
    data.read("content", content);
    data.readFilled("button", buttonText);
    if (data["js"].text().empty()) return;

    std::vector<std::string> action = actionWords(data["js"].text());
    const bool alone = action.size() == 1;
    // Only a single word can be "flash"; "flash_zone,3" becomes "js" with the function flash_zone
    // and the parameter "3".
    type = alone && action[0].find("flash_") != std::string::npos ? "flash" : "js";
    if (!alone && action[0] == "link") {
        type = "link";
        htmlLink = action[1];
        return;
    }
    // A leading "js" is only a marker: "js,open,5" calls open with "5".
    if (!alone && action[0] == "js") action.erase(action.begin());
    jsFunction = action[0];
    if (type == "js") jsFunctionParams.assign(action.begin() + 1, action.end());
}

void TamlianNewsNew::updateFromArray(const Value& list) {
    if (list.items().empty()) return;
    for (const Value& data : list.items()) {
        if (!data.has("timestamp")) continue;
        const double time = data["timestamp"].toDouble();
        // Looks among unread items only, so one that was already taken is added again if the
        // server repeats it.
        const auto known = std::ranges::find_if(sorted_, [&](auto& item) { return item.timestamp == time; });
        (known == sorted_.end() ? sorted_.emplace_back() : *known).update(data);
    }
    std::ranges::stable_sort(sorted_, [](auto& a, auto& b) { return a.timestamp > b.timestamp; });
    signalUpdated.emit();
}

std::optional<TamlianNewsItem> TamlianNewsNew::readNextNewsItem() {
    if (sorted_.empty()) return {};
    TamlianNewsItem oldest = std::move(sorted_.back());
    sorted_.pop_back();
    return oldest;
}

NewsButtonInfo::NewsButtonInfo(const Value& data) {
    data.read("image", image);
    data.read("title", title);
    data.read("js", js);
}

}  // namespace tamlings
