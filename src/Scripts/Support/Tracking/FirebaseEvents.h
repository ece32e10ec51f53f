#pragma once

#include <string>

namespace Client {

/// The events of the analytics service.
class FirebaseEvents {
public:
    /// Whom the following events are about.
    static void RegisterUser(const std::string& userId);
};

} // namespace Client
