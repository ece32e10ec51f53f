/*
 * Writes strings in a short or long form and keys in full, and closes arrays and objects with the
 * same mark.
 */
#pragma once

#include "Networking/Eva/EvaDataWriter.h"

namespace Networking {

/// Writes the client's messages and the configurations that it stores.
class Eva1DataWriter final : public EvaDataWriter {
public:
    using EvaDataWriter::EvaDataWriter;

    void WriteString(std::string_view value) override
    {
        value.size() <= LongestShortString ? WriteShortString(value) : WriteLongString(value);
    }
    void EndArray() override { WriteByte(Eva::TypeEndOfData); }
    void EndObject() override { WriteByte(Eva::TypeEndOfData); }
    void BeginObjectField(std::string_view name) override
    {
        // The length takes one byte, and the reader treats one above MaxKeyLength as an end mark,
        // so check first.
        CheckKey(name);
        WriteByteAndText(uint8_t(name.size()), name);
    }

private:
    void WriteRoot(const Support::ValueType& type, const void* data, bool skipObjectPrefix) override;
};

} // namespace Networking
