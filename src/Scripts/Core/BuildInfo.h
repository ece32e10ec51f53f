/*
 * Holds the names and version of the build as compile-time constants and derives the release stage
 * from the identifier.
 */
#pragma once

#include <string_view>

namespace Client {

/// Facts about this build.
struct BuildInfo {
    static constexpr std::string_view ProductIdentifier = "Wayfarers";
    /// The display name.
    static constexpr std::string_view ProductName = "Wayfarers";
    // The version and the number 76 are repeated in the constants below and must be changed
    // together.
    static constexpr std::string_view Version = "1.0.0";
    static constexpr std::string_view Build = "76";
    static constexpr int BuildNumber = 76;
    static constexpr bool LowQuality = false;
    static constexpr std::string_view FullVersion = "1.0.0 build 76";
    static constexpr std::string_view StandardizedFullVersion = "1.0.0.76";

    // The search respects case. The present identifier contains neither word, so ReleaseStage
    // gives "production".
    static constexpr bool IsBeta = ProductIdentifier.find("Beta") != std::string_view::npos;
    static constexpr bool IsAlpha = ProductIdentifier.find("Alpha") != std::string_view::npos;
    static constexpr bool AllProductsAvailable = !IsBeta && !IsAlpha;
    static constexpr std::string_view ReleaseStage() { return IsAlpha ? "alpha" : IsBeta ? "beta" : "production"; }
};

} // namespace Client
