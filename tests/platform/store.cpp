#include "platform/data/store.h"
#include <sys/resource.h>
#include <csignal>
#include <filesystem>
#include <fstream>
#include "test.h"

namespace fs = std::filesystem;

static std::string content(const fs::path& file) {
    std::ifstream f(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(f), {}};
}

TEST_CASE("store: survives restarts, broken files and a full disk") {
    for (Store::Kind kind : {Store::Plain, Store::Secret}) {
        const fs::path path = storeFolder() + (kind == Store::Plain ? "/game.json" : "/game.secret");
        {
            Store s("game", kind);
            s.set("password", "open sesame");
            CHECK(s.save());
        }
        CHECK(Store("game", kind).get("password").text() == "open sesame");
        CHECK((content(path).find("sesame") == std::string::npos) == (kind == Store::Secret));
        CHECK((fs::status(path).permissions() & fs::perms(077)) == fs::perms::none);

        Store full("game", kind);  // the disk has no room for this one
        full.set("more", std::string(200000, 'x'));
        std::signal(SIGXFSZ, SIG_IGN);
        rlimit was, small{1000, 0};
        getrlimit(RLIMIT_FSIZE, &was);
        small.rlim_max = was.rlim_max;
        setrlimit(RLIMIT_FSIZE, &small);
        const bool saved = full.save();
        setrlimit(RLIMIT_FSIZE, &was);
        CHECK_FALSE(saved);
        CHECK(Store("game", kind).get("password").text() == "open sesame");

        std::ofstream(path, std::ios::binary) << "rubbish";
        Store broken("game", kind);
        CHECK(broken.damaged());
        CHECK(content(path) == "rubbish");
        broken.set("new", 1);
        CHECK(broken.save());
        CHECK(Store("game", kind).get("new").toInt() == 1);
        CHECK(content(path.string() + ".unreadable") == "rubbish");
    }
    // Nothing else is left behind: the two files, what they replaced, and the key.
    CHECK(std::distance(fs::directory_iterator(storeFolder()), {}) == 5);
}

TEST_CASE("store: without its key a secret one stays as it is") {
    Store first("game", Store::Secret);
    first.set("uid", "ann");
    CHECK(first.save());
    const fs::path key = storeFolder() + "/device.key", away = storeFolder() + "/away";
    fs::rename(key, away);
    std::ofstream(key.string() + "-is-in-the-secret-service");  // which does not answer
    setStoreFolder(std::string(storeFolder()));
    Store later("game", Store::Secret);
    CHECK(later.get("uid").isNull());
    CHECK_FALSE(later.damaged());
    later.set("uid", "bob");
    CHECK_FALSE(later.save());
    fs::rename(away, key);  // too late for this one: it does not know what it would replace
    CHECK_FALSE(later.save());
    CHECK(Store("game", Store::Secret).get("uid").text() == "ann");
}
