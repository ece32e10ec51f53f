/*
 * Declares the asset that holds the common colours: callers get it from Instance() and ask it for
 * a colour by its CommonColor.
 */
#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Math/Color.h"
#include "Support/Enum.h"
#include "Support/IndexedDictionary.h"

namespace Client {

enum class CommonColor {
    White = 0,
    Black = 1,
    Gray = 2,
    LightGray = 3,
    Warning = 4,
    ResourceAvailable = 10,
    ResourceUnavailable = 11,
    SuccessGreen = 15,
};
// Repeats the members by hand, so a new colour has to be added here as well as in the enum.
ENUM_NAMES(CommonColor, White, Black, Gray, LightGray, Warning, ResourceAvailable, ResourceUnavailable, SuccessGreen)

/// The look that all screens share, from "UiStyles/UiStyles".
class UiStyles final : public Engine::DataAsset {
    DESCRIBED_CLASS(UiStyles, Engine::DataAsset);

public:
    static const UiStyles& Instance();

    const Engine::Color& GetCommonColor(CommonColor color) const;

private:
    Support::IndexedDictionary<CommonColor, Engine::Color> _commonColors;
};

} // namespace Client
