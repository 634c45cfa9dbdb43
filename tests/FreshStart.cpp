// Runs each test in a process of its own, forked from one in which no test ever runs. So no test leaves anything behind
// for the next, and a test that passes alone also passes in any order, repeated, and after another test's crash.
#include <gtest/gtest.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <memory>

extern "C" [[gnu::weak]] int __lsan_do_recoverable_leak_check();  // null without the sanitizers

namespace game {

using testing::internal::TestFactoryBase;

static constexpr unsigned kPatienceInSeconds = 150;  // a test that hangs is killed after this time

// Only in forked processes: ends the process together with its test.
struct EndOfCopy : testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo& test) override {
        const bool leaks = __lsan_do_recoverable_leak_check && __lsan_do_recoverable_leak_check();
        std::fflush(nullptr);
        ::_exit(test.result()->Failed() || leaks);
    }
};

// Takes the place of a test that ran in a forked process, which has already printed its failures.
struct EndedTest : testing::Test {
    explicit EndedTest(int status) : status(status) {}
    void TestBody() override {
        if (status != 0) FAIL() << (WIFSIGNALED(status) ? ::strsignal(WTERMSIG(status)) : "See above.");
    }
    const int status;
};

class InACopy : public TestFactoryBase {
public:
    explicit InACopy(TestFactoryBase* test) : m_test(test) {}

    testing::Test* CreateTest() override {
        std::fflush(nullptr);  // otherwise both processes print what is buffered
        const pid_t copy = ::fork();
        if (copy < 0) throw std::runtime_error("no process for a test");
        if (copy == 0) return Begin();
        int status = 0;
        while (::waitpid(copy, &status, 0) < 0 && errno == EINTR) {
        }
        std::error_code failure;
        std::filesystem::remove_all(FolderOf(copy), failure);
        return new EndedTest(status);
    }

private:
    testing::Test* Begin() {
        testing::UnitTest::GetInstance()->listeners().Append(new EndOfCopy);
        std::atexit([] {  // runs before the exit handlers inherited from the parent process
            std::fputs("The test ended the program.\n", stderr);
            ::_exit(EXIT_FAILURE);
        });
        ::prctl(PR_SET_PDEATHSIG, SIGKILL);
        ::alarm(kPatienceInSeconds);
        const std::string folder = FolderOf(::getpid());
        std::filesystem::create_directory(folder);
        for (const char* const setting : {"TMPDIR", "TEST_TMPDIR"}) ::setenv(setting, folder.c_str(), 1);
        return m_test->CreateTest();
    }
    static std::string FolderOf(pid_t copy) { return std::filesystem::temp_directory_path() / std::to_string(copy); }

    const std::unique_ptr<TestFactoryBase> m_test;
};

// The framework has no hook around a whole test, but it creates each test by a factory. An explicit instantiation may
// name that private member.
TestFactoryBase* const& FactoryOf(const testing::TestInfo& test);
template <auto kMember>
struct Reach {
    friend TestFactoryBase* const& FactoryOf(const testing::TestInfo& test) { return test.*kMember; }
};
template struct Reach<&testing::TestInfo::factory_>;

struct FreshStart : testing::EmptyTestEventListener {
    FreshStart() {
        ::setenv("TZ", "UTC", 1);  // players see local times, and the tests expect the same ones on every machine
        testing::UnitTest::GetInstance()->listeners().Append(this);
    }
    void OnTestProgramStart(const testing::UnitTest& tests) override {
        if (tests.test_to_run_count() == 1 && GTEST_FLAG_GET(repeat) == 1) return;  // stays here, for a debugger
        for (int i = 0; i < tests.total_test_suite_count(); ++i) {
            const testing::TestSuite& suite = *tests.GetTestSuite(i);
            for (int j = 0; j < suite.total_test_count(); ++j) {
                TestFactoryBase* const& factory = FactoryOf(*suite.GetTestInfo(j));
                std::construct_at(const_cast<TestFactoryBase**>(&factory), new InACopy(factory));
            }
        }
    }
};
static auto& s_freshStart = *new FreshStart;  // the framework deletes it

}  // namespace game
