#pragma once

#include "Support/Enum.h"

namespace Client {

/// The kinds of lines in the alliance's chat.
DEFINE_ENUM(ChatMessageType, System, Alliance, Horde, User);

} // namespace Client
