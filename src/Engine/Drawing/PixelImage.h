#pragma once

#include "Engine/Math/Color.h"

#include <vector>

namespace Engine {

/// A picture in memory: rows from the top, four bytes a pixel.
struct PixelImage {
    int Width = 0;
    int Height = 0;
    std::vector<uint8_t> Bytes;

    Color At(int x, int y) const;
    void SavePng(const std::string& file) const;
};

} // namespace Engine
