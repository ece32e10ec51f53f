/*
 * Supplies the node types, the end of objects and the entry point through which ValueReader pulls
 * data from this reader.
 */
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

std::nullopt_t Eva1DataStreamReader::EndObject(uint8_t mark)
{
    // CurrentKey passes on a byte that is too large for a key length, and only the end mark is
    // valid there.
    if (mark != Eva::TypeEndOfData)
        throw ProtocolException("Unknown field type " + Hex(mark));
    _evaType = mark;
    --_depth;
    return std::nullopt;
}

void Eva1DataStreamReader::ReadRoot(const ValueType& type, void* value, bool assumeObject)
{
    ValueReader<Eva1DataStreamReader>(*this).ReadRoot(type, value, assumeObject);
}

} // namespace Networking
