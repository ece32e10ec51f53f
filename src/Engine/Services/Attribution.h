#pragma once

#include "Engine/Core/Event.h"
#include "Support/IndexedDictionary.h"

#include <optional>
#include <string>

namespace Engine {

struct AttributionConsent {
    bool IsUnderGdpr = false;
    bool AllowsDataUsage = false;
    bool AllowsPersonalAds = false;
};

/// Finds out which advertisement brought a player.
class Attribution {
public:
    using Parameters = Support::IndexedDictionary<std::string, std::string>;

    virtual ~Attribution() = default;

    /// Must be called first.
    virtual void Initialize(const std::string& /*developerKey*/, const std::string& /*storeId*/) { }
    virtual void SetConsent(const AttributionConsent&) { }
    virtual void Start() { }
    /// Switches all tracking off.
    virtual void Stop() { }

    /// The id of this installation; empty while it is unknown.
    virtual std::string InstallId() { return ""; }
    virtual void SetUser(const std::string&) { }
    virtual void SendEvent(const std::string&, const std::optional<Parameters>&) { }
    /// Lets the service detect when the game is uninstalled.
    virtual void SetUninstallToken(const std::string&) { }

    /// The status code and error text of each of the service's own requests.
    Event<int, const std::string&> RequestAnswered;
};

} // namespace Engine
