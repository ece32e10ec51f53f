/*
 * Throws when a string has over 65535 bytes or a key over 127, with the refused size in the
 * message.
 */
#include "Networking/Eva/EvaDataWriter.h"

#include "Support/Exception.h"

namespace Networking {

void EvaDataWriter::ThrowTooLongString(std::string_view text)
{
    throw Support::ProtocolException("Encoded string is too long (" + std::to_string(text.size()) + ") bytes");
}

void EvaDataWriter::ThrowTooLongKey(std::string_view name)
{
    throw Support::ProtocolException("Too long key (" + std::to_string(name.size()) + " bytes)");
}

} // namespace Networking
