#include "SanitizerOptions.h"

#include <csignal>
#include <cstdlib>
#include <gmock/gmock.h>
#include <unistd.h>

namespace {

/// Ends the program when a test takes longer than five minutes, and prints the test's name.
class TimeLimit final : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo& test) override
    {
        _complaint = std::string(test.test_suite_name()) + "." + test.name() + " takes longer than five minutes\n";
        std::signal(SIGALRM, [](int) {
            const ssize_t ignored = write(STDERR_FILENO, _complaint.data(), _complaint.size());
            _exit(ignored < 0 ? 2 : 1);
        });
        alarm(5 * 60);
    }
    void OnTestEnd(const testing::TestInfo&) override { alarm(0); }

    inline static std::string _complaint;
};

} // namespace

int main(int argumentCount, char** arguments)
{
    // Otherwise SDL would ignore SIGTERM and SIGINT, which then end only the servers of the tests.
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);
    testing::InitGoogleMock(&argumentCount, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new TimeLimit);
    return RUN_ALL_TESTS();
}
