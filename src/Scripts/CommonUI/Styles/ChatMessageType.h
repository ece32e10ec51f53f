#pragma once

#include "Support/Enum.h"

namespace Client {

/// What a line of the alliance's chat is about.
enum class ChatMessageType { System, Alliance, Horde, User };
ENUM_NAMES(ChatMessageType, System, Alliance, Horde, User)

} // namespace Client
