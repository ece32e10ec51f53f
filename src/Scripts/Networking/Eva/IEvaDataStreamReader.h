#pragma once

#include "Support/Json/DataStream.h"
#include "Support/Json/ValueType.h"

#include <span>

namespace Networking {

/// Reads values in one of the two binary formats. Malformed data always cause a ProtocolException.
class IEvaDataStreamReader : public Support::IDataStreamReader {
public:
    /// The bytes must stay valid until all is read.
    virtual void SetInput(std::span<const uint8_t> input) = 0;

    /// Call it after each message that was read.
    virtual void PostDecode() = 0;

    /// Reads anything that the serializer knows. With assumeObject the input is an object without its prefix, as every
    /// message is.
    template <typename T> T Read(bool assumeObject = false)
    {
        T value {};
        Read(Support::ValueTypeOf<T>, &value, assumeObject);
        return value;
    }
    virtual void Read(const Support::ValueType& type, void* value, bool assumeObject) = 0;
};

} // namespace Networking
