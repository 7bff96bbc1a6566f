// News from the game's makers.
#pragma once
#include <optional>
#include "tamlings/tamlings.h"

namespace tamlings {

// Splits an action of the server into its command and arguments: "flash_zone,3".
std::vector<std::string> actionWords(std::string_view action);

struct TamlianNewsItem {
    void update(const Value& data);
    double timestamp = 0;
    std::string image = "/", title, content;
    std::string buttonText;  // "": no button

    // What the button does: "js" calls jsFunction with its parameters, "link" opens htmlLink, "flash" is an
    // action of the game. A function whose name holds "flash_" is one, too.
    std::string type, jsFunction, htmlLink;
    std::vector<std::string> jsFunctionParams;
};

class TamlianNewsNew : public Object {  // not read yet
public:
    void updateFromArray(const Value& list);
    std::optional<TamlianNewsItem> readNextNewsItem();                      // takes the oldest
    const std::vector<TamlianNewsItem>& sorted() const { return sorted_; }  // the newest first
    Signal<> signalUpdated;

private:
    std::vector<TamlianNewsItem> sorted_;
};

struct NewsButtonInfo {  // the news button of the world
    explicit NewsButtonInfo(const Value& data);
    std::string image, title;  // "": the built-in picture
    std::string js;            // actions for the dispatcher
};

}  // namespace tamlings
