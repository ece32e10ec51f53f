#pragma once

#include "Networking/Messages/ClientToServerMessage.h"
#include "Networking/Messages/ServerToClientMessage.h"

namespace GameLogic {
class GameProgress;
class Operation;
class OperationResponse;
class PendingOperation;
} // namespace GameLogic

namespace Networking {

// Messages that keep the progress of client and server in step.

class GetProgressRequest final : public ClientToServerMessage {
public:
    MESSAGE(GetProgressRequest);
};

class GetProgressResponse final : public ServerToClientMessage {
public:
    MESSAGE(GetProgressResponse);

    int Version = 0;
    Support::Ref<GameLogic::GameProgress> Progress;
    int64_t ServerTime = 0;

    std::string ToString() const override;
};

/// What the player did since the last update.
class SessionActivityTrackingData {
public:
    int ShoppingViewOpenCount = 0;
    int ChatMessagesSentCount = 0;

    static Support::JsonInfo GetJsonInfo();
};

/// Operations that the client applied to a version which both ends know.
class UpdateProgressRequest final : public ClientToServerMessage {
public:
    MESSAGE(UpdateProgressRequest);

    int BaseVersion = 0;
    int BaseHash = 0;
    Support::List<Support::Ref<GameLogic::Operation>> Operations;
    SessionActivityTrackingData TrackingData;

    std::string ToString() const override;
};

class UpdateProgressOkResponse final : public ServerToClientMessage {
public:
    MESSAGE(UpdateProgressOkResponse);

    /// One for each operation, in their order.
    Support::List<Support::Ref<GameLogic::OperationResponse>> Results;

    std::string ToString() const override;
};

DEFINE_ENUM(UpdateProgressReason, NotChanged, FastForward, Error, StateConflict, HistoryConflict);

/// The two copies differ; the client goes on with the server's.
class UpdateProgressConflictResponse final : public ServerToClientMessage {
public:
    MESSAGE(UpdateProgressConflictResponse);

    UpdateProgressReason Reason {};
    int Version = 0;
    Support::Ref<GameLogic::GameProgress> Progress;
    int64_t ServerTime = 0;
    /// Set when the server wants to see the client's copy of that version.
    Support::BsonObjectId ConflictId;
    int ConflictVersion = 0;

    std::string ToString() const override;
};

/// The client's copy, for the developers.
class ConflictDetailsRequest final : public ClientToServerMessage {
public:
    MESSAGE(ConflictDetailsRequest);

    Support::BsonObjectId Id;
    Support::Ref<GameLogic::GameProgress> Progress;
};

class SyncStateRequest final : public ClientToServerMessage {
public:
    MESSAGE(SyncStateRequest);

    int64_t Hash = 0;
};

/// Changes that began on the server.
class PendingOperationsNotification final : public ServerToClientMessage {
public:
    MESSAGE(PendingOperationsNotification);

    Support::List<Support::Ref<GameLogic::PendingOperation>> Operations;

    std::string ToString() const override;
};

} // namespace Networking
