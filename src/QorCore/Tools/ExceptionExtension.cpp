/*
 * Follows a chain of nested failures by rethrowing each one, because an exception_ptr shows its
 * content only to a catch clause.
 */
#include "QorCore/Tools/ExceptionExtension.h"

#include "Engine/Core/Log.h"

namespace QorCore {

std::string ToFullString(const std::exception_ptr& exception)
{
    if (!exception)
        return "";
    try {
        std::rethrow_exception(exception);
    } catch (const Support::Exception& failure) {
        const std::string text = failure.what() + ("\n" + Engine::TraceText(failure.Trace()));
        // The outermost failure comes first, and each cause below its effect.
        return failure.Inner() ? text + "\nCaused by:\n" + ToFullString(failure.Inner()) : text;
    } catch (...) {
        return Support::FailureText(exception) + "\n";
    }
}

std::exception_ptr GetBaseException(const std::exception_ptr& exception)
{
    try {
        if (exception)
            std::rethrow_exception(exception);
    } catch (const Support::Exception& failure) {
        if (failure.Inner())
            return GetBaseException(failure.Inner());
    } catch (...) {
    }
    // Null, failures of other types and a failure without an inner one are returned as they are.
    return exception;
}

} // namespace QorCore
