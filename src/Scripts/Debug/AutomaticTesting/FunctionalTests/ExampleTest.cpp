#include "Debug/AutomaticTesting/TestRoutine.h"

namespace Client {

/// An example of a test. It stops at a breakpoint, from which its author can continue by hand.
class ExampleTest final : public TestRoutine {
public:
    void Example() { Game->Breakpoint(); }
};
AUTOMATIC_TEST(ExampleTest, Example)

} // namespace Client
