#include "core/managers/SharedObjectManager.h"
#include "test.h"

using core::SharedObjectManager;

TEST_CASE("settings: the first default stays, also after a restart") {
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

    setStoreFolder("/proc/nowhere");  // works without a store
    SharedObjectManager lost;
    CHECK(lost.getSetting("a", 3) == Value(3));
}
