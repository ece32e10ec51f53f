#pragma once

#include "Support/Enum.h"

namespace Client {

/// The kinds of lines in the alliance's chat.
enum class ChatMessageType { System, Alliance, Horde, User };
ENUM_NAMES(ChatMessageType, System, Alliance, Horde, User)

} // namespace Client
