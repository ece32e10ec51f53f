/*
 * Rewrites a failure's message so that it names the test, its line and the driver's operation.
 */
#include "TestException.h"

#include "Support/Text.h"

namespace Client {

/// "NewPlayer::ComesHome" of "void {anonymous}::NewPlayer::ComesHome()"
static std::string NameOf(const std::source_location& place)
{
    std::string_view signature = place.function_name();
    signature = signature.substr(0, signature.find('('));
    // Without a space, rfind gives npos, and npos + 1 wraps to 0, which keeps the whole name.
    return std::string(signature.substr(signature.rfind(' ') + 1));
}

void TestException::SetDebugData(const TestCall& call)
{
    // The old message becomes part of the new one, so a second call would nest the texts.
    const std::string text = Support::Format("Test failed due to: {0} in {1}:{2} at {3}",
        {Message(), NameOf(call.Test), std::to_string(call.Test.line()), NameOf(call.Operation)});
    *this = TestException(text, Inner());
}

} // namespace Client
