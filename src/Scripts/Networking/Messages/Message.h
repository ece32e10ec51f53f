#pragma once

#include "GameLogic/Ids.h"
#include "Support/BsonObjectId.h"
#include "Support/List.h"
#include "Support/Ref.h"

#include <optional>

namespace Networking {

/// Stands first in every message class: gives it the name by which the other end knows it, and its member table.
///
/// The senders fill the public members. Times are seconds of server time, where nothing else is said.
#define MESSAGE(Type)                                                                                                  \
    std::string_view Frame() const override                                                                            \
    {                                                                                                                  \
        return #Type;                                                                                                  \
    }                                                                                                                  \
    static const ::Support::JsonInfo& GetJsonInfo()

} // namespace Networking
