#pragma once

#include "GameLogic/OperationResult.h"
#include "GameLogic/Operations/OperationResponse.h"
#include "GameLogic/Operations/OperationType.h"

namespace GameLogic {

class Operation;

/// The part of an operation that only the server may choose, such as a random seed. The operation is first sent as a
/// request, and applied when the answer arrives.
template <typename T> class IOperationWithServerInput {
public:
    Ref<T> ServerInput;
};

/// An action of the player. Client and server apply the same operation to their copies of the progress and compare the
/// hashes.
///
/// Only what the server needs is written. Other members carry results back to the caller, or are filled in by each
/// side.
class Operation {
public:
    virtual ~Operation() = default;
    virtual OperationType GetOperationType() const = 0;
    /// Whether it can't be repeated on another state. After a conflict the client then takes the server's progress.
    virtual bool RequiresRollback() const { return false; }

    // Filled in when the operation is sent.

    /// The hash of the whole progress right after the operation; 0 in a request.
    int Hash = 0;
    /// Seconds of server time.
    int64_t Time = 0;
    /// Sent to get the server's input and not applied yet.
    bool IsRequest = false;

    /// What the operation may draw from without an input of the server; set by the progress.
    IRandom* UnsafeRandom = nullptr;
    static bool CanUseUnsafeRandom(OperationType type) { return type == OperationType::Donate; }

    // The random source from the server. Throws without a seed.

    static DeterministicRandom& GetServerRandom(const IOperationWithServerInput<ServerRandom>& operation);
    static int GetServerRandomSeed(const IOperationWithServerInput<ServerRandom>& operation);
    template <std::derived_from<Operation> T>
    static IRandom& GetPossiblyUnsafeRandom(const T& operation, bool needServerRandom)
    {
        return needServerRandom ? GetServerRandom(operation) : *operation.UnsafeRandom;
    }

    static int ExtractHash(const Operation& operation) { return operation.Hash; }
    static OperationResult TransformFailure(OperationResult result, OperationResult newFailure)
    {
        return result == OperationResult::Ok ? result : newFailure;
    }

    virtual std::string ToString() const;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
