/*
 * Stores samples in a cyclic list and paints them as bars into a texture. Adding a sample doesn't
 * change the picture: Refresh recomputes all pixels and uploads them together. Min, Max and
 * Average need at least one sample.
 */
#include "SampleGraph.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace Client {

SampleGraph::SampleGraph(int height)
    : _height(height),
      _pixels(size_t(HistoryLength * height), Engine::Color::Black),
      _texture(Engine::World::Current().Resources().Own(std::make_unique<Engine::Texture>(HistoryLength, height)))
{
    _texture->SetPixels(_pixels);
}

int SampleGraph::Min() const
{
    int least = _history.First();
    for (const int sample : _history)
        least = std::min(least, sample);
    return least;
}

int SampleGraph::Max() const
{
    int most = _history.First();
    for (const int sample : _history)
        most = std::max(most, sample);
    return most;
}

int SampleGraph::Average() const
{
    // The wide sum can't overflow with 300 samples. The division drops the fraction.
    int64_t sum = 0;
    for (const int sample : _history)
        sum += sample;
    return int(sum / _history.Count());
}

void SampleGraph::Refresh(float fullSample)
{
    for (int column = 0; column < HistoryLength; ++column) {
        // Aligns the samples to the right: with 100 of them, column 200 shows the first, and the
        // columns before it have negative positions and stay black.
        const int position = _history.Count() - HistoryLength + column;
        const int sample = position < 0 ? 0 : _history[position];
        // A sample of 64 with 32 rows and a full sample of 256 colours 8 rows. The full sample
        // must not be zero.
        const float height = std::nearbyint(float(sample) * float(_height) / fullSample);
        for (int row = 0; row < _height; ++row) {
            _pixels[size_t(row * HistoryLength + column)]
                = float(row) < height ? Engine::Color {0, 1, 0, 1} : Engine::Color::Black;
        }
    }
    _texture->SetPixels(_pixels);
}

} // namespace Client
