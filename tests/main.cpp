#define DOCTEST_CONFIG_IMPLEMENT
#include "assets/Content.h"
#include "scene/Time.h"
#include "store/DataFolder.h"
#include "store/ScratchFolder.h"
#include <cstdio>
#include <doctest/doctest.h>
#include <random>

#if __has_feature(address_sanitizer)
// Graphics drivers keep what they need for as long as the program runs. Were they unloaded, the check for leaks would
// lose sight of it.
extern "C" int dlclose(void*) { return 0; }
#endif

// Each test case begins with an empty data folder, without content, and in 1970. A random order is told, so that it can
// be had again.
struct FreshStart : doctest::IReporter {
    explicit FreshStart(const doctest::ContextOptions& options) : order(options) {}
    void test_case_start(const doctest::TestCaseData&) override {
        DataFolder::DeleteAll();
        Content::Open({});
        Time::SetUtc(0);
    }
    void test_case_reenter(const doctest::TestCaseData&) override { DataFolder::DeleteAll(); }  // for its next subcase

    void report_query(const doctest::QueryData&) override {}
    void test_run_start() override {
        if (order.order_by == "rand") std::printf("in the order of --order-by=rand --rand-seed=%u\n", order.rand_seed);
    }
    void test_run_end(const doctest::TestRunStats&) override {}
    void test_case_end(const doctest::CurrentTestCaseStats&) override {}
    void test_case_exception(const doctest::TestCaseException&) override {}
    void subcase_start(const doctest::SubcaseSignature&) override {}
    void subcase_end() override {}
    void log_assert(const doctest::AssertData&) override {}
    void log_message(const doctest::MessageData&) override {}
    void test_case_skipped(const doctest::TestCaseData&) override {}

    const doctest::ContextOptions& order;
};
REGISTER_LISTENER("fresh", 1, FreshStart);

int main(int count, char** arguments) {
    const ScratchFolder folder;
    DataFolder::Open(folder.Path());
    doctest::Context context;
    context.setOption("rand-seed", static_cast<int>(std::random_device()() % 100000));
    context.applyCommandLine(count, arguments);
    return context.run();
}
