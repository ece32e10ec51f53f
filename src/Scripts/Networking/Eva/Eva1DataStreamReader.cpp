#include "Networking/Eva/Eva1DataStreamReader.h"

#include "Support/Json/ValueReader.h"

namespace Networking {

using namespace Support;

Eva1DataStreamReader::Eva1DataStreamReader() : EvaDataStreamReader(Types) { }

constexpr Eva1DataStreamReader::NodeTypes Eva1DataStreamReader::Types = [] {
    NodeTypes types = SharedNodeTypes();
    types[Eva::TypeEndOfData] = DataNodeType::EndOfData;
    return types;
}();

// These stand first, so that the serializer takes their code in.

std::string_view Eva1DataStreamReader::ReadString()
{
    _currentKey.reset();
    if (_evaType == Eva::TypeShortString)
        return _input.ReadString(_input.ReadByte());
    if (_evaType != Eva::TypeLongString) [[unlikely]]
        ThrowUnexpected("string");
    return _input.ReadString(_input.ReadUInt16());
}

std::optional<std::string_view> Eva1DataStreamReader::CurrentKey()
{
    if (_currentKey)
        return _currentKey;
    _evaType = _input.ReadByte();
    if (_evaType == Eva::TypeEndOfData) {
        --_depth;
        return std::nullopt;
    }
    if (_evaType > Eva::MaxKeyLength) [[unlikely]]
        throw ProtocolException("Unknown field type " + Hex(_evaType));
    _currentKey = _input.ReadString(_evaType);
    _evaType = _input.ReadByte();
    return _currentKey;
}

void Eva1DataStreamReader::ReadRoot(const ValueType& type, void* value, bool assumeObject)
{
    ValueReader<Eva1DataStreamReader>(*this).ReadRoot(type, value, assumeObject);
}

} // namespace Networking
