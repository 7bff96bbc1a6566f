/*
 * Starts the game's servers as a child process for a test and talks to them over two channels. A
 * socket pair, which is the child's standard input and output, brings one line of JSON at the
 * start and later carries clock steps; commands go as HTTPS posts through ask(). The constructor
 * needs that first line for the ports and the certificate. The list of clocks joins the running
 * sandboxes, so that passAll() can move them together, and end() takes each one out again.
 */
#include "sandbox.h"
#include <curl/curl.h>
#include <fcntl.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>
#include <algorithm>
#include <csignal>
#include <filesystem>
#include "test.h"

extern char** environ;

static std::vector<int> clocks;  // connections that set the clocks of all running sandboxes

// The sandbox is next to the test program in the build folder, and starts in about 5 ms.
static Value start(std::vector<std::string> words, int& program, int& clock) {
    const bool shared = std::ranges::find(words, "--shared") != words.end();  // has the machine's clock
    words.insert(words.begin(),
                 {std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../sandbox/sandbox",
                  "--players=advanced"});
    if (!shared) words.push_back("--clock=" + std::to_string(Sandbox::begins * 1000));
    std::vector<char*> argv;
    for (std::string& word : words) argv.push_back(word.data());
    argv.push_back(nullptr);
    int ends[2];
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    if (::socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return {};
    // dup2 leaves the copies open across exec, while both original ends have CLOEXEC and vanish in
    // the child. Once the parent has closed ends[1] too, a child that dies early gives an end of
    // file here instead of a read that waits forever.
    for (const int stream : {0, 1}) posix_spawn_file_actions_adddup2(&actions, ends[1], stream);
    const int error = posix_spawn(&program, argv[0], &actions, nullptr, argv.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    ::close(ends[1]);
    std::string line;
    // Reads single bytes so as to stop right behind the newline: whatever follows in the stream
    // belongs to passAll(). After a failed spawn the line stays empty, and the constructor's
    // REQUIRE stops the test.
    for (char c; !error && ::read(ends[0], &c, 1) == 1 && c != '\n';) line += c;
    clock = ends[0];
    // A sandbox with the machine's clock stays out of the list, so passAll() does not move it and
    // runs() does not count it.
    if (!shared) clocks.push_back(clock);
    return parseJson(line).value;
}

Sandbox::Sandbox(const std::vector<std::string>& options) : connection_(curl_easy_init()) {
    const Value told = start(options, program_, clock_);
    REQUIRE(told.has("web"));
    url = "https://127.0.0.1:" + told["web"].toText();
    for (const auto& server : told["lines"].members()) lines[server.name] = server.value.toInt();

    static std::string trusted;
    const std::string authority = told["authority"].toText();
    if (trusted != authority) httpTrust(authority);
    trusted = authority;
    curl_blob pem{trusted.data(), trusted.size(), CURL_BLOB_COPY};
    curl_easy_setopt(connection_, CURLOPT_CAINFO_BLOB, &pem);
}
Sandbox::~Sandbox() {
    curl_easy_cleanup(connection_);
    end(SIGTERM);
}
void Sandbox::kill() { end(SIGKILL); }
void Sandbox::end(int signal) {
    // Lets the destructor follow kill(): program_ is 0 by then, so nothing is signalled or closed
    // twice. The descriptor leaves the list before it is closed, because the system may reuse its
    // number.
    if (program_ <= 0) return;
    std::erase(clocks, clock_);
    ::kill(program_, signal);
    ::waitpid(program_, nullptr, 0);
    program_ = 0;
    ::close(clock_);
}
bool Sandbox::runs() { return !clocks.empty(); }
int Sandbox::passAll(double seconds) {
    int all = 0;
    for (const int clock : clocks) {
        // Raw bytes go both ways, a double out and an int back, one sandbox after the other. If
        // the process is gone, MSG_NOSIGNAL keeps SIGPIPE from ending the tests, and delayed stays
        // 0.
        int delayed = 0;
        (void)!::send(clock, &seconds, sizeof seconds, MSG_NOSIGNAL);
        (void)!::recv(clock, &delayed, sizeof delayed, MSG_WAITALL);
        all += delayed;
    }
    return all;
}

// Does not wait for the game's own requests.
Value Sandbox::ask(std::string_view path, const std::string& form) {
    std::string reply;
    const auto take = +[](char* piece, size_t size, size_t count, void* to) {
        static_cast<std::string*>(to)->append(piece, size * count);
        return size * count;
    };
    curl_easy_setopt(connection_, CURLOPT_URL, (url + std::string(path)).c_str());
    // curl copies the URL but keeps only a pointer to the form, so form and reply have to live
    // until curl_easy_perform returns.
    curl_easy_setopt(connection_, CURLOPT_POSTFIELDS, form.c_str());
    curl_easy_setopt(connection_, CURLOPT_WRITEFUNCTION, take);
    curl_easy_setopt(connection_, CURLOPT_WRITEDATA, &reply);
    const CURLcode came = curl_easy_perform(connection_);
    // Returns null for a missing answer, or one that was cut on purpose.
    const bool cut = came == CURLE_PARTIAL_FILE || came == CURLE_RECV_ERROR;  // depends on the version
    REQUIRE((came == CURLE_OK || came == CURLE_GOT_NOTHING || cut));
    return parseJson(reply).value;
}
void Sandbox::misbehave(std::string_view where, const sandbox::Mood& mood) {
    const Value how = Value()
                          .set("where", where)
                          .set("refuse", mood.refuse)
                          .set("drop", mood.drop)
                          .set("cut", mood.cut)
                          .set("delay", mood.delay)
                          .set("reply", mood.reply)
                          .set("empty", mood.empty)
                          .set("twice", mood.twice)
                          .set("status", mood.status)
                          .set("times", mood.times);
    ask("/sandbox/misbehave", "mood=" + encodeSegment(toJson(how)));
}
void Sandbox::behave() { ask("/sandbox/behave"); }

std::string Sandbox::enter(const std::string& as, const std::string& session) {
    ask("/sandbox/enter", "as=" + as + "&PHPSESSID=" + encodeSegment(session));
    return session;
}
Value Sandbox::player() { return ask("/sandbox/player"); }
void Sandbox::set(const Value& members) { ask("/sandbox/set", "data=" + encodeSegment(toJson(members))); }
void Sandbox::pass(double seconds) { ask("/sandbox/pass", "seconds=" + Value(seconds).toText()); }
void Sandbox::dice(int seed) { ask("/sandbox/dice", "seed=" + std::to_string(seed)); }
