#pragma once

#include "Support/DeterministicRandom.h"
#include "Support/Enum.h"
#include "Support/Ref.h"

namespace GameLogic {

using namespace Support;

class OpponentData;

/// The server's answer to an operation that was sent as a request. Its type tag is the class name.
class OperationResponse {
public:
    virtual ~OperationResponse() = default;
    virtual std::string_view Id() const = 0;
    std::string ToString() const { return std::string(Id()); }

    static JsonInfo GetJsonInfo();
};

/// The request was received.
class AckResponse final : public OperationResponse {
public:
    std::string_view Id() const override { return "AckResponse"; }

    static JsonInfo GetJsonInfo();
};

/// The random source of one operation: its draws continue one sequence, the same on client and server.
class ServerRandom final : public OperationResponse {
public:
    ServerRandom() = default;
    explicit ServerRandom(int seed) : Seed(seed) { }

    std::string_view Id() const override { return "ServerRandom"; }

    /// Never 0.
    int Seed = 0;

    DeterministicRandom& Random();

    static JsonInfo GetJsonInfo();

private:
    Ref<DeterministicRandom> _random;
};

DEFINE_ENUM(OpponentStatus, Ok, VersionMismatch, OpponentOnline, Error);

/// Another player whose monsters can be fought.
class OpponentDataResponse final : public OperationResponse {
public:
    OpponentDataResponse() = default;
    OpponentDataResponse(Ref<const OpponentData> data, OpponentStatus status)
        : Data(std::move(data)), Status(status) { }

    std::string_view Id() const override { return "OpponentDataResponse"; }

    Ref<const OpponentData> Data;
    OpponentStatus Status {};

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
