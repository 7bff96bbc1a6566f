#include <unistd.h>
#include <filesystem>
#include <fstream>
#include "core/managers/SharedObjectManager.h"
#include "test.h"

using core::SharedObjectManager;

TEST_CASE("settings: the first default stays, also after a restart") {
    const std::string before = storeFolder(),
                      folder = "/tmp/remote/settings-" + std::to_string(getpid());
    setStoreFolder(folder);
    {
        SharedObjectManager m;
        CHECK(m.getSetting("evolvePromo", 0) == Value(0));
        CHECK(m.getSetting("evolvePromo", 5) == Value(0));
        CHECK(m.getSetting("nothing").isNull());
        m.saveSetting("last", "Zo\xc3\xab");
        m.saveSetting("last", nullptr);
    }
    SharedObjectManager m;
    CHECK(m.getSetting("evolvePromo", 5) == Value(0));
    CHECK(m.getSetting("last").text() == "Zo\xc3\xab");

    setStoreFolder("/proc/nowhere");  // nothing can be kept: it goes on without
    SharedObjectManager lost;
    CHECK(lost.getSetting("a", 3) == Value(3));
    setStoreFolder(before);
    std::filesystem::remove_all(folder);
}
