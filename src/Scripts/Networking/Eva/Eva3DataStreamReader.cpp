/*
 * Reads a format in which a key or short string that came before can be given as an index. Keys
 * stay numbered across messages, while the strings are cleared around each one. CurrentKey leaves
 * the value's type in _evaType, by which ReadString picks the form to read.
 */
#include "Networking/Eva/Eva3DataStreamReader.h"

#include "Support/Json/ValueReader.h"

namespace Networking {

using namespace Support;
using Eva3 = Eva3Constants;

constexpr Eva3DataStreamReader::NodeTypes Eva3DataStreamReader::Types = [] {
    NodeTypes types = SharedNodeTypes();
    types[Eva3::TypeKnownShortString] = DataNodeType::String;
    types[Eva3::TypeEndOfData] = DataNodeType::EndOfData;
    return types;
}();

Eva3DataStreamReader::Eva3DataStreamReader()
    : EvaDataStreamReader(Types),
      _keys("key", Eva3::MaxKnownKeyIndex),
      _strings("string", Eva3::MaxKnownShortStringIndex)
{
}

void Eva3DataStreamReader::SetInput(std::span<const uint8_t> input)
{
    // An unreadable message may have left some.
    _strings.Clear();
    EvaDataStreamReader::SetInput(input);
}

void Eva3DataStreamReader::PostDecode()
{
    _strings.Clear();
}

// Defined before the serializer's code, so that it can inline them.

std::string_view Eva3DataStreamReader::ReadString()
{
    _currentKey.reset();
    switch (_evaType) {
    case Eva3::TypeShortString:
        // Only short strings are numbered. Storing a long one as well would shift all later
        // indexes.
        return _strings.Store(_input.ReadString(_input.ReadByte()));
    case Eva3::TypeLongString:
        return _input.ReadString(_input.ReadUInt16());
    case Eva3::TypeKnownShortString:
        return _strings.Get(_input.ReadUInt16());
    default:
        ThrowUnexpected("string");
    }
}

std::optional<std::string_view> Eva3DataStreamReader::CurrentKey()
{
    if (_currentKey)
        return _currentKey;
    const uint8_t header = _input.ReadByte();
    if (header == Eva3::KeyEndOfData) {
        _evaType = Eva3::TypeNull;
        --_depth;
        return std::nullopt;
    }
    if (header & Eva3::KnownKeyFlag) {
        // The second byte holds the type below the index's upper bits.
        const uint8_t second = _input.ReadByte();
        _evaType = second & Eva3::TypeMask;
        // The header gives the lower seven bits and the second byte's upper half the next four.
        // With 3 and 2 the index is 3 + 2 * 128 = 259, and the largest possible is 2047.
        _currentKey = _keys.Get(header >> 1 | second >> 4 << 7);
    } else {
        // For a new key the same bits hold its length, at most 127, and the type follows the text.
        _currentKey = _keys.Store(_input.ReadString(header >> 1));
        _evaType = _input.ReadByte();
    }
    return _currentKey;
}

void Eva3DataStreamReader::ReadRoot(const ValueType& type, void* value, bool assumeObject)
{
    ValueReader<Eva3DataStreamReader>(*this).ReadRoot(type, value, assumeObject);
}

} // namespace Networking
