// Runs the tests. Each has its own stores, and must leave no object alive.
#define DOCTEST_CONFIG_IMPLEMENT_WITH_MAIN
#include <unistd.h>
#include <filesystem>
#include "platform/data/store.h"
#include "platform/draw/library.h"
#include "test.h"

// A system library keeps its first connection open for ever.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus-1"; }

struct Leaks : doctest::IReporter {
    int before = 0;
    const doctest::TestCaseData* now = nullptr;
    const std::string stores = "/tmp/tamlings-test-" + std::to_string(::getpid());
    explicit Leaks(const doctest::ContextOptions&) {
        ::unsetenv("DBUS_SESSION_BUS_ADDRESS");  // tests must not use the user's secret service
    }
    void test_case_start(const doctest::TestCaseData& test) override {
        now = &test;
        before = Object::alive();
        std::filesystem::remove_all(stores);
        setStoreFolder(stores);
    }
    void test_case_end(const doctest::CurrentTestCaseStats&) override {
        forgetPictures();
        for (int i = 0; i < 1000 && pendingJobs() > 0; ++i) {  // wait for jobs without an owner
            awaitJob(0.1);
            deliverJobs();
        }
        if (Object::alive() == before) return;
        std::fprintf(stderr, "%s(%u): \"%s\" left %d objects alive. Living objects:\n%s", now->m_file.c_str(),
                     now->m_line, now->m_name, Object::alive() - before, Object::census().c_str());
        std::exit(1);
    }
    void report_query(const doctest::QueryData&) override {}
    void test_run_start() override {}
    void test_run_end(const doctest::TestRunStats&) override { std::filesystem::remove_all(stores); }
    void test_case_reenter(const doctest::TestCaseData&) override {}
    void test_case_exception(const doctest::TestCaseException&) override {}
    void subcase_start(const doctest::SubcaseSignature&) override {}
    void subcase_end() override {}
    void log_assert(const doctest::AssertData&) override {}
    void log_message(const doctest::MessageData&) override {}
    void test_case_skipped(const doctest::TestCaseData&) override {}
};
REGISTER_LISTENER("leaks", 1, Leaks);
