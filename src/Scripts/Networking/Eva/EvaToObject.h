/*
 * Decodes a message in three steps: give the reader the payload, read the root as an object
 * without prefix, then report the end. One reader serves all calls, so its state can carry over
 * between messages.
 */
#pragma once

#include "Networking/Codec.h"
#include "Networking/Eva/IEvaDataStreamReader.h"

#include <memory>

namespace Networking {

/// Decodes messages with a reader for their format.
template <typename T> class EvaToObject final : public IDecoder<T> {
public:
    explicit EvaToObject(std::unique_ptr<IEvaDataStreamReader> reader) : _reader(std::move(reader)) { }

    Support::Ref<T> Decode(std::span<const uint8_t> payload) override
    {
        _reader->SetInput(payload);
        const auto message = _reader->Read<Support::Ref<T>>(true);
        // Skipped when the read throws.
        _reader->PostDecode();
        return message;
    }

private:
    std::unique_ptr<IEvaDataStreamReader> _reader;
};

} // namespace Networking
