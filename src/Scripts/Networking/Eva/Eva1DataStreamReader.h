#pragma once

#include "Networking/Eva/EvaDataStreamReader.h"

namespace Networking {

/// Reads what Eva1DataWriter writes.
class Eva1DataStreamReader final : public EvaDataStreamReader {
public:
    Eva1DataStreamReader();

    std::string_view ReadString() override;
    std::optional<std::string_view> CurrentKey() override;

private:
    static const NodeTypes Types;

    void ReadRoot(const Support::ValueType& type, void* value, bool assumeObject) override;
};

} // namespace Networking
