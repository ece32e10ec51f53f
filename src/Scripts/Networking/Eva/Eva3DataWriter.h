#pragma once

#include "Networking/Eva/EvaDataWriter.h"
#include "Networking/Eva/SentTexts.h"

namespace Networking {

/// What the client has received on one connection.
struct Eva3SentTexts {
    SentTexts Keys {Eva3Constants::MaxKnownKeyIndex};
    /// Of the current message only.
    SentTexts Strings {Eva3Constants::MaxKnownShortStringIndex};
};

/// Writes one of the server's messages.
class Eva3DataWriter final : public EvaDataWriter {
public:
    explicit Eva3DataWriter(Eva3SentTexts& sent) : _sent(sent) { _sent.Strings.Clear(); }
    Eva3DataWriter(Eva3SentTexts& sent, std::span<uint8_t> frame) : EvaDataWriter(frame), _sent(sent)
    {
        _sent.Strings.Clear();
    }

    void WriteString(std::string_view value) override;
    void EndArray() override { WriteByte(Eva3Constants::TypeEndOfData); }
    void EndObject() override { WriteByte(Eva3Constants::KeyEndOfData); }
    void BeginObjectField(std::string_view name) override;

private:
    void WriteRoot(const Support::ValueType& type, const void* data, bool skipObjectPrefix) override;

    Eva3SentTexts& _sent;
};

} // namespace Networking
