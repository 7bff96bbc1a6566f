#include "platform/data/store.h"
#include <sys/file.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>
#include <algorithm>
#include <atomic>
#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <thread>
#include "platform/data/json.h"
#include "test.h"

namespace fs = std::filesystem;

// Replaces the system's function by that of a network drive, which locks only files that are open for
// writing.
static bool networkDrive = false;
extern "C" int flock(int file, int how) noexcept {
    if (!networkDrive || (::fcntl(file, F_GETFL) & O_ACCMODE) == O_RDWR)
        return int(::syscall(SYS_flock, file, how));
    errno = EBADF;
    return -1;
}

TEST_CASE("store: works on a network drive") {
    networkDrive = true;
    for (int i = 0; i < 2; ++i) {
        Store s("game");
        s.set("n", s.get("n").toInt() + 1);
        CHECK(s.save());
    }
    networkDrive = false;
    CHECK(Store("game").get("n").toInt() == 2);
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
        CHECK((fileText(path).find("sesame") == std::string::npos) == (kind == Store::Secret));
        CHECK((fs::status(path).permissions() & fs::perms(077)) == fs::perms::none);

        Store full("game", kind);  // has no room on the disk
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
        CHECK(fileText(path) == "rubbish");
        broken.set("new", 1);
        CHECK(broken.save());
        CHECK(Store("game", kind).get("new").toInt() == 1);
        CHECK(fileText(path.string() + ".unreadable") == "rubbish");
    }
    // Nothing else is left: the two files, their backups, and the key.
    CHECK(std::distance(fs::directory_iterator(storeFolder()), {}) == 5);
}

TEST_CASE("store: an unreadable file is put aside like a broken one") {
    fs::create_directories(storeFolder() + "/game.json");  // reading a folder fails like a broken disk
    Store s("game");
    CHECK(s.damaged());
    s.set("new", 1);
    CHECK(s.save());
    CHECK(Store("game").get("new").toInt() == 1);
}

TEST_CASE("store: a secret store is left alone while its key is missing") {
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
    fs::rename(away, key);  // too late for this store, which does not know what it would replace
    CHECK_FALSE(later.save());
    CHECK(Store("game", Store::Secret).get("uid").text() == "ann");
}

TEST_CASE("store: several games lose nothing, even if they are killed at any moment") {
    for (Store::Kind kind : {Store::Plain, Store::Secret}) {
        CAPTURE(int(kind));
        constexpr int games = 4, rounds = 12;
        auto* const saved = static_cast<std::atomic<int>*>(
            ::mmap(nullptr, 4096, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
        const auto play = [&](int game, bool once) {  // saves one more value again and again
            ::prctl(PR_SET_PDEATHSIG, SIGKILL);
            Store store("shared", kind);
            for (int n = saved[game];; ++n) {
                store.set("game " + std::to_string(game) + " value " + std::to_string(n),
                          std::string(5000, 'x'));
                if (!store.save()) continue;
                saved[game] = n + 1;
                if (once) ::_exit(0);
            }
        };
        Random chance(5);
        for (int round = 1; round <= rounds; ++round) {
            // On a busy machine some are killed before they have saved anything. In the last round nobody is
            // killed.
            const bool last = round == rounds;
            int children[games];
            for (int game = 0; game < games; ++game) {
                children[game] = ::fork();
                if (children[game] == 0) play(game, last);
            }
            if (!last) std::this_thread::sleep_for(std::chrono::milliseconds(chance.whole(5, 60)));
            for (int child : children) {
                if (!last) ::kill(child, SIGKILL);
                ::waitpid(child, nullptr, 0);
            }
        }
        Store all("shared", kind);
        CHECK_FALSE(all.damaged());
        for (int game = 0; game < games; ++game) {
            CHECK(saved[game] > 0);
            for (int n = 0; n < saved[game]; ++n)
                CHECK(all.all().find(
                    Value::Key("game " + std::to_string(game) + " value " + std::to_string(n))));
        }
        CHECK(all.save());
        for (const auto& file : fs::directory_iterator(storeFolder()))
            CHECK(file.path().string().find(".new") == std::string::npos);
        ::munmap(saved, 4096);
    }
}

TEST_CASE("store: values that another game has removed stay away, and both games see what the other saves") {
    Store first("game"), second("game");
    first.set("gold", 1);
    first.set("gems", 2);
    CHECK(first.save());
    second.set("music", false);
    CHECK(second.save());
    CHECK(second.get("gold").toInt() == 1);
    first.remove("gold");
    CHECK(first.save());
    CHECK(first.get("music").type() == Value::Type::Bool);
    second.save([&] { second.set("gems", second.get("gems").toInt() + 1); });
    CHECK(toJson(Store("game").all()) == R"({"gems":3,"music":false})");
    first.clear();
    CHECK(first.save());
    CHECK(Store("game").all().size() == 0);
}
