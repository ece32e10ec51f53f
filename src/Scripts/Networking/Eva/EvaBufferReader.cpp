/*
 * Throws the failures of the reader's bounds checks, naming the type or length that did not fit.
 */
#include "Networking/Eva/EvaBufferReader.h"

namespace Networking {

void EvaBufferReader::ThrowEnd(const char* what)
{
    throw EndOfBufferException(std::string("Cannot read ") + what + " from Eva buffer!");
}

void EvaBufferReader::ThrowEndOfString(int length)
{
    throw EndOfBufferException("Cannot read string(" + std::to_string(length) + ") from Eva buffer!");
}

} // namespace Networking
