#include "Debug/AutomaticTesting/TestRoutine.h"

namespace Client {

/// Shows how a test is written. Once it stands at its breakpoint, its author goes on from there.
class ExampleTest final : public TestRoutine {
public:
    void Example() { Game->Breakpoint(); }
};
AUTOMATIC_TEST(ExampleTest, Example)

} // namespace Client
