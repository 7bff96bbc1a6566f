#include <poll.h>
#include <unistd.h>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include "core/remote/WebCommandManager.h"
#include "driver.h"
#include "sandbox.h"
#include "test.h"

namespace {
struct Listener : Object {};
struct Folder {
    std::string path = "/tmp/remote/sandbox-" + std::to_string(getpid());
    Folder() { std::filesystem::create_directories(path); }
    ~Folder() { std::filesystem::remove_all(path); }
    void write(const std::string& name, std::string_view text) const {
        std::filesystem::create_directories(std::filesystem::path(path + "/" + name).parent_path());
        std::ofstream(path + "/" + name) << text;
    }
};
}  // namespace

TEST_CASE("sandbox: offers its content and nothing beside it") {
    Driver d;
    const Folder folder;
    folder.write("secret", "x");
    folder.write("content/game/a b.png", "picture");
    folder.write("content/big.mp3", std::string(5'000'000, 'm'));
    folder.write("content-not", "x");
    Sandbox box({"--content=" + folder.path + "/content"});
    auto owner = make<Listener>();
    struct Row {
        const char* path;
        size_t size;
    };
    for (const Row& r : {Row{"/game/a%20b.png", 7}, Row{"/game/a b.png?v=2", 7}, Row{"/big.mp3", 5'000'000},
                         Row{"/game", 0}, Row{"/missing", 0}, Row{"/%2e%2e/secret", 0},
                         Row{"/..%2fsecret", 0}, Row{"/..%2fcontent-not", 0}}) {
        CAPTURE(r.path);
        int status = 0;
        httpGet(owner.get(), box.url + r.path, [&](HttpReply& reply) {
            status = reply.status;
            CHECK(reply.body.size() == r.size);
        });
        d.until([&] { return status != 0; });
        CHECK(status == (r.size ? 200 : 404));
    }
}

TEST_CASE("sandbox: remembers its player from one start to the next") {
    Driver d;
    const Folder folder;
    for (int start = 1; start <= 2; ++start) {
        Sandbox box({"--memory=" + folder.path + "/player"});
        CHECK(box.memory()["PLAYER"].has("name"));
        core::WebCommandManager::init(box.url);
        core::WebCommandManager::logRemote("START", start);
        d.until([&] { return box.memory()["reports"].size() == size_t(start); });
    }
}

TEST_CASE("sandbox: ends with whoever has started it") {
    const std::string program =
        std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../sandbox/sandbox";
    FILE* starter = ::popen(("echo $$; '" + program + "' & exec sleep 10").c_str(), "r");
    std::string said;
    char some[4096];
    pollfd pipe{::fileno(starter), POLLIN, 0};
    ssize_t n = -1;  // 0: nobody holds the other end any more
    while (n != 0 && ::poll(&pipe, 1, 5000) > 0) {
        if ((n = ::read(pipe.fd, some, sizeof some)) > 0) said.append(some, size_t(n));
        if (said.ends_with("}\n")) ::kill(std::stoi(said), SIGKILL);
    }
    CHECK(said.find("{\"web\":") != said.npos);
    CHECK(n == 0);
    ::pclose(starter);
}
