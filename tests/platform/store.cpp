#include <sys/resource.h>
#include <csignal>
#include <filesystem>
#include <fstream>
#include "platform/data/store.h"
#include "test.h"

TEST_CASE("store: survives restarts, broken files and a full disk") {
    const std::string folder = "/tmp/store-test-" + std::to_string(getpid());
    setStoreFolder(folder);
    for (Store::Kind kind : {Store::Plain, Store::Secret}) {
        const std::string path = folder + (kind == Store::Plain ? "/game.json" : "/game.secret");
        {
            Store s("game", kind);
            s.set("password", "open sesame");
            CHECK(s.save());
        }
        CHECK(Store("game", kind).get("password").text() == "open sesame");
        std::string file;
        {
            std::ifstream f(path, std::ios::binary);
            file.assign(std::istreambuf_iterator<char>(f), {});
        }
        CHECK((file.find("sesame") == file.npos) == (kind == Store::Secret));

        Store full("game", kind);  // the disk has no room for this one
        full.set("picture", Value::bytes(std::string(200000, 'x')));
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
        broken.set("new", 1);
        CHECK(broken.save());
        CHECK(Store("game", kind).get("new").toInt() == 1);
        CHECK(std::filesystem::file_size(path + ".unreadable") == 7);
    }
    CHECK((std::filesystem::status(folder + "/device.key").permissions() & std::filesystem::perms(077)) ==
          std::filesystem::perms::none);
    std::filesystem::remove_all(folder);
    setStoreFolder({});
}
