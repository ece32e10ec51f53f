#pragma once

#include "GameLogic/Ids.h"
#include "Support/BsonObjectId.h"
#include "Support/List.h"
#include "Support/Ref.h"

#include <optional>

namespace Networking {

/// Begins every message class: declares its name on the wire and its member table.
///
/// Times are seconds of server time unless stated otherwise.
#define MESSAGE(Type)                                                                                                  \
    std::string_view Frame() const override                                                                            \
    {                                                                                                                  \
        return #Type;                                                                                                  \
    }                                                                                                                  \
    static ::Support::JsonInfo GetJsonInfo()

} // namespace Networking
