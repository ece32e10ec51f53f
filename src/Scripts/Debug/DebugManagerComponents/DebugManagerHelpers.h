#pragma once

#include "Engine/Core/EngineObject.h"

namespace Client {

class DebugManagerHelpers {
public:
    /// Logs an entry of each kind, some of them about the object, to test the log.
    static void DebugQorLogging(const Engine::EngineObject& context);
};

} // namespace Client
