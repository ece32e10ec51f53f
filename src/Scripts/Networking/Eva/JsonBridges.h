#pragma once

#include "Networking/Codec.h"
#include "Networking/Eva/IEvaDataStreamReader.h"
#include "Support/Json/JsonHandler.h"

#include <memory>

namespace Networking {

// Conversions between the binary formats and JSON trees, for tools that don't know the classes of the messages.

/// Builds a tree from the serializer's calls. It starts as an object, since messages are written without their prefix.
class JsonDataWriter final : public Support::IDataWriter {
public:
    void WriteNull() override { _current.SetNull(); }
    void WriteNumber(int64_t value) override { _current.SetInt64(value); }
    void WriteBool(bool value) override { _current.SetBool(value); }
    void WriteString(std::string_view value) override { _current = MakeText(value); }
    void WriteDouble(double value) override { _current.SetDouble(value); }
    void BeginArray() override { _current.SetArray(); }
    void EndArray() override { }
    void BeginArrayElement() override { _enclosing.push_back(std::move(_current)); }
    void EndArrayElement() override;
    void BeginObject() override { _current.SetObject(); }
    void EndObject() override { }
    void BeginObjectField(std::string_view name) override;
    void EndObjectField() override;

    /// Moves the tree out.
    Support::JsonDocument TakeResult();

private:
    Support::JsonValue MakeText(std::string_view text);

    /// Owns all nodes.
    Support::JsonDocument _document;
    Support::JsonValue _current {rapidjson::kObjectType};
    std::vector<Support::JsonValue> _enclosing;
    std::vector<Support::JsonValue> _fieldNames;
};

/// Encodes an object of JSON as a message of the client.
class JsonToEva1 final : public IEncoder<Support::JsonDocument> {
public:
    int Encode(std::span<uint8_t> buffer, const Support::JsonDocument& json) override;
};

/// Decodes a message of any class.
class EvaToJson final : public IDecoder<Support::JsonDocument> {
public:
    explicit EvaToJson(std::unique_ptr<IEvaDataStreamReader> reader) : _reader(std::move(reader)) { }

    Support::Ref<Support::JsonDocument> Decode(std::span<const uint8_t> payload) override;

private:
    std::unique_ptr<IEvaDataStreamReader> _reader;
};

/// Encodes an object by way of a tree.
template <typename T> class JsonObjectToEva final : public IEncoder<T> {
public:
    explicit JsonObjectToEva(std::unique_ptr<IEncoder<Support::JsonDocument>> encoder)
        : _encoder(std::move(encoder)) { }

    int Encode(std::span<uint8_t> buffer, const T& data) override
    {
        return _encoder->Encode(buffer, Support::JsonHandler::Write(data));
    }

private:
    std::unique_ptr<IEncoder<Support::JsonDocument>> _encoder;
};

/// Decodes an object by way of a tree.
template <typename T> class EvaToJsonObject final : public IDecoder<T> {
public:
    explicit EvaToJsonObject(std::unique_ptr<IDecoder<Support::JsonDocument>> decoder)
        : _decoder(std::move(decoder)) { }

    Support::Ref<T> Decode(std::span<const uint8_t> payload) override
    {
        return Support::JsonHandler::Read<Support::Ref<T>>(*_decoder->Decode(payload));
    }

private:
    std::unique_ptr<IDecoder<Support::JsonDocument>> _decoder;
};

} // namespace Networking
