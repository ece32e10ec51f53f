#pragma once

#include "Networking/Eva/BackReferenceResolver.h"
#include "Networking/Eva/EvaDataStreamReader.h"

namespace Networking {

/// Reads the game server's messages. Each connection needs its own reader, since messages refer to the keys of earlier
/// ones.
class Eva3DataStreamReader final : public EvaDataStreamReader {
public:
    Eva3DataStreamReader();

    void SetInput(std::span<const uint8_t> input) override;
    void PostDecode() override;

    std::string_view ReadString() override;
    std::optional<std::string_view> CurrentKey() override;

private:
    static const NodeTypes Types;

    void ReadRoot(const Support::ValueType& type, void* value, bool assumeObject) override;

    BackReferenceResolver<std::string> _keys;
    /// They point into the message and are cleared after it.
    BackReferenceResolver<std::string_view> _strings;
};

} // namespace Networking
