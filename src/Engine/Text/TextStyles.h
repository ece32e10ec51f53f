#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Math/Color.h"
#include "Support/IndexedDictionary.h"

#include <optional>

namespace Engine {

/// The colours that the tag <style=..> knows by name, from the asset "fonts/styles".
class TextStyles final : public DataAsset {
    DESCRIBED_CLASS(TextStyles, DataAsset);

public:
    static std::optional<Color> Find(std::string_view name);

private:
    Support::IndexedDictionary<std::string, Color> _colors;
};

} // namespace Engine
