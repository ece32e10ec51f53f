#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Drawing/Texture.h"
#include "Support/CyclicList.h"

namespace Client {

/// The last samples of a figure, one a frame, and a picture of them: a green bar for each on black, the newest on the
/// right.
class SampleGraph {
public:
    explicit SampleGraph(int height);

    void Add(int sample) { _history.AddLast(sample); }
    int Min() const;
    int Max() const;
    int Average() const;

    /// Paints the picture anew. A sample of that value fills its height.
    void Refresh(float fullSample);
    Engine::Texture& Picture() const { return *_texture; }

private:
    static constexpr int HistoryLength = 300;

    int _height;
    Support::CyclicList<int> _history {HistoryLength, true};
    std::vector<Engine::Color> _pixels;
    Engine::Handle<Engine::Texture> _texture;
};

} // namespace Client
