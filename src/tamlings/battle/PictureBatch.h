// Pictures that are needed together: a few at a time, and what cannot be had is left out.
#pragma once
#include <deque>
#include "tamlings/tamlings.h"

namespace tamlings::battle {

class PictureBatch : public Object {
public:
    void add(const std::string& url, int bytes);  // about so many. What is here already does not count
    void start();
    float progress() const;  // 0 to 1
    bool done() const { return started_ && waiting_.empty() && !coming_; }

private:
    struct Item {
        std::string url;
        int bytes;
    };
    void next();
    std::deque<Item> waiting_;
    int coming_ = 0;
    double all_ = 0, loaded_ = 0;  // bytes
    bool started_ = false;
};

}  // namespace tamlings::battle
