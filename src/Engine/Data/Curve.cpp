/*
 * Interpolates between keys with cubic Hermite segments and derives the keys' slopes for smooth
 * and straight curves. The constructor sorts by time, which the slopes and the search in Evaluate
 * rely on.
 */
#include "Curve.h"

#include <algorithm>

namespace Engine {

namespace {

float SlopeBetween(const Curve::Key& from, const Curve::Key& to)
{
    // Keys at the same time would divide by zero.
    return to.Time > from.Time ? (to.Value - from.Value) / (to.Time - from.Time) : 0;
}

} // namespace

Curve::Curve(std::vector<Key> keys) : _keys(std::move(keys))
{
    // Stable, so of two keys at one time the later in the list gives the value from then on.
    std::stable_sort(_keys.begin(), _keys.end(), [](const Key& a, const Key& b) { return a.Time < b.Time; });
}

Curve Curve::Through(const std::vector<Key>& points)
{
    Curve curve(points);
    auto& keys = curve._keys;
    for (size_t i = 1; i + 1 < keys.size(); ++i) {
        const float before = SlopeBetween(keys[i - 1], keys[i]), after = SlopeBetween(keys[i], keys[i + 1]);
        // The harmonic mean stays near the flatter side: slopes 1 and 3 give 2 * 3 / 4 = 1.5.
        keys[i].SlopeIn = keys[i].SlopeOut = before * after > 0 ? 2 * before * after / (before + after) : 0;
    }
    return curve;
}

Curve Curve::Straight(const std::vector<Key>& points)
{
    Curve curve(points);
    for (size_t i = 1; i < curve._keys.size(); ++i) {
        Key &from = curve._keys[i - 1], &to = curve._keys[i];
        from.SlopeOut = to.SlopeIn = SlopeBetween(from, to);
    }
    return curve;
}

float Curve::Evaluate(float time) const
{
    if (_keys.empty())
        return 0;
    const auto next = std::upper_bound(
        _keys.begin(), _keys.end(), time, [](float value, const Key& key) { return value < key.Time; });
    if (next == _keys.begin())
        return _keys.front().Value;
    if (next == _keys.end())
        return _keys.back().Value;
    const Key& from = *(next - 1);
    const Key& to = *next;
    // Above 0, since from.Time <= time < to.Time.
    const float duration = to.Time - from.Time;
    const float t = (time - from.Time) / duration;
    const float t2 = t * t;
    const float t3 = t2 * t;
    // The slopes are per unit of time, but t runs from 0 to 1, hence the duration.
    return from.Value * (2 * t3 - 3 * t2 + 1) + from.SlopeOut * duration * (t3 - 2 * t2 + t)
        + to.Value * (3 * t2 - 2 * t3) + to.SlopeIn * duration * (t3 - t2);
}

} // namespace Engine
