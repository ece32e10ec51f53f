/*
 * Joins the operation and the system's text for the error number into one message, such as
 * "connect: Connection refused" for ECONNREFUSED on Linux, and keeps the number for callers that
 * must tell errors apart.
 */
#include "Networking/NetworkExceptions.h"

#include <system_error>

namespace Networking {

SocketException::SocketException(const std::string& operation, int errorCode)
    : IOException(operation + ": " + std::generic_category().message(errorCode)), ErrorCode(errorCode)
{
}

} // namespace Networking
