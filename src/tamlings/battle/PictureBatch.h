// Downloads pictures that are needed together, and keeps them as long as it lives. Those that fail are left out.
#pragma once
#include <map>
#include "tamlings/tamlings.h"

namespace tamlings::battle {

class PictureBatch : public Object {
public:
    void add(const std::string& url, int bytes);  // about so many. What is here already does not count
    void start();
    float progress() const;  // 0 to 1
    bool done() const { return started_ && coming_.empty(); }

private:
    void wait();
    std::map<std::string, Ref<const Bitmap>> pictures_;  // by their addresses; none: it is not here
    std::map<std::string, int> coming_;                  // with their bytes
    double all_ = 0;
    int waiting_ = 0;  // a timer
    bool started_ = false;
};

}  // namespace tamlings::battle
