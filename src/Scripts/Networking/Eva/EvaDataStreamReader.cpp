/*
 * Holds the parts of the stream reader that are not inlined: the start of a message, typed
 * reading, skipping and the failures. A read takes the pending type byte as its guide, so the type
 * must be loaded before a value is read or skipped.
 */
#include "Networking/Eva/EvaDataStreamReader.h"

#include "Support/Exception.h"

namespace Networking {

using namespace Support;

void EvaDataStreamReader::SetInput(std::span<const uint8_t> input)
{
    _input = EvaBufferReader(input);
    // A message that failed midway may have left a pending key or open levels, which must not leak
    // into the next one.
    _evaType = Eva::TypeNull;
    _currentKey.reset();
    _depth = 0;
}

void EvaDataStreamReader::Read(const ValueType& type, void* value, bool assumeObject)
{
    try {
        ReadRoot(type, value, assumeObject);
    } catch (const ProtocolException&) {
        // Passed on unchanged, so that callers still see the exact class, such as
        // EndOfBufferException.
        throw;
    } catch (const Exception&) {
        // Other failures become a ProtocolException too, with the first one kept as its cause.
        throw ProtocolException("The data do not fit their type", std::current_exception());
    }
}

// Skips by reading and dropping the result, as the length of a value is known only from its
// content. The recursion is bounded, because the start of an array or object throws beyond the
// greatest depth.
void EvaDataStreamReader::SkipCurrentValue()
{
    switch (CurrentType()) {
    case DataNodeType::Null:
        return ReadNull();
    case DataNodeType::Boolean:
        ReadBoolean();
        return;
    case DataNodeType::Int:
        ReadInt();
        return;
    case DataNodeType::Float:
        ReadFloat();
        return;
    case DataNodeType::String:
        ReadString();
        return;
    case DataNodeType::Object:
        ReadObjectStart();
        while (CurrentKey())
            SkipCurrentValue();
        return;
    case DataNodeType::Array:
        ReadArrayStart();
        // ReadType loads the type of the next item for the call below, and lowers the depth at the
        // end mark.
        while (ReadType() != DataNodeType::EndOfData)
            SkipCurrentValue();
        return;
    case DataNodeType::EndOfData:
        throw ProtocolException("Unknown node type EndOfData");
    }
}

std::string EvaDataStreamReader::Hex(uint8_t byte)
{
    // Type byte 43 becomes "0x2B".
    constexpr char Digits[] = "0123456789ABCDEF";
    return {'0', 'x', Digits[byte >> 4], Digits[byte & 15]};
}

void EvaDataStreamReader::ThrowUnexpected(const char* what) const
{
    throw ProtocolException("Expected " + std::string(what) + ", but got Eva type " + Hex(_evaType));
}

void EvaDataStreamReader::ThrowUnknownType() const
{
    throw ProtocolException("Unknown Eva type " + Hex(_evaType));
}

void EvaDataStreamReader::ThrowTooDeep()
{
    throw ProtocolException("The data is nested too deeply");
}

} // namespace Networking
