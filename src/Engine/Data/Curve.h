#pragma once

#include <vector>

namespace Engine {

/// A value over time, through keys with a slope on each side. Input beyond the ends gives the end value; results may
/// leave the range of the keys.
class Curve {
public:
    struct Key {
        float Time = 0;
        float Value = 0;
        float SlopeIn = 0;
        float SlopeOut = 0;
    };

    Curve() = default;
    explicit Curve(std::vector<Key> keys);

    /// A smooth curve through all points that never overshoots them: it is flat at extremes, plateaus and both ends.
    static Curve Through(const std::vector<Key>& points);
    /// Straight lines from point to point.
    static Curve Straight(const std::vector<Key>& points);

    const std::vector<Key>& Keys() const { return _keys; }
    /// The last key's time.
    float Duration() const { return _keys.empty() ? 0 : _keys.back().Time; }

    /// 0 without keys.
    float Evaluate(float time) const;

private:
    std::vector<Key> _keys;
};

} // namespace Engine
