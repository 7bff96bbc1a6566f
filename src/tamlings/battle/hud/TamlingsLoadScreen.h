// Downloads the pictures of a fight behind a picture and a progress bar, and fades out when all have come.
#pragma once
#include "tamlings/battle/PictureBatch.h"

namespace tamlings::battle {

class TamlingsLoadScreen : public Container {
public:
    enum Type : uint8_t { FIGHT_SCREEN, DOA_SCREEN, ZIR_SCREEN };
    TamlingsLoadScreen(Type type, const Ref<PictureBatch>& pictures);
    void stop();  // the fight will not begin: stays as it is

private:
    Script show(float fadeOut);
    void follow();
    const Ref<PictureBatch> pictures_;
    const std::string backdrop_;  // its address
    Script showing_;
    const Ref<Container> bar_ = make<Container>();
    const Ref<Picture> fill_ = make<Picture>(picture("LoadingBarFill"));
};

}  // namespace tamlings::battle
