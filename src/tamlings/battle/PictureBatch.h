// Downloads pictures that are needed together, and keeps them as long as it lives. Those that fail are left
// out.
#pragma once
#include <map>
#include "tamlings/tamlings.h"

namespace tamlings::battle {

class PictureBatch : public Object {
public:
    void add(const std::string& url, int bytes);  // estimated size; nothing to add for a loaded picture
    void start();
    float progress() const;  // 0 to 1
    bool done() const { return started_ && coming_.empty(); }

private:
    Script wait();
    std::map<std::string, Ref<const Bitmap>> pictures_;  // by address; null until it is loaded
    std::map<std::string, int> coming_;                  // being downloaded, with their sizes
    double all_ = 0;
    bool started_ = false;
};

}  // namespace tamlings::battle
