#include "Networking/Eva/EvaBufferReader.h"

#include "Support/Exception.h"

namespace Networking {

void EvaBufferReader::ThrowEnd(const char* what)
{
    throw Support::ProtocolException(std::string("Cannot read ") + what + " from Eva buffer!");
}

void EvaBufferReader::ThrowEndOfString(int length)
{
    throw Support::ProtocolException("Cannot read string(" + std::to_string(length) + ") from Eva buffer!");
}

} // namespace Networking
