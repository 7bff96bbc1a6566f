// Tells the makers of the game which errors its callbacks have thrown. Before start() it does nothing.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class ErrorReports : public Object {
public:
    void start(std::string url, Value setup);  // once; each report is the setup and its error, as JSON
    void report(const std::string& error, const std::string& place = "");
    static constexpr int limit = 5;  // each time the game runs

private:
    std::string url_;
    Value setup_;
    int reported_ = 0;
};

}  // namespace tamlings
