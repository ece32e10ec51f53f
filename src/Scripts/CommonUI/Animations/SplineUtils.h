#pragma once

#include "Engine/Math/Vector2.h"

#include <optional>
#include <span>

namespace Client {

/// Smooth curves through points. A segment goes from one control point to the next, with t from 0 to 1.
class SplineUtils {
public:
    using Vector2 = Engine::Vector2;
    using Points = std::span<const Vector2>;

    /// Between the two points in the middle.
    static Vector2 EvaluateCatmullRomSpline(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t);
    static Vector2 EvaluateCatmullRomSplineDerivative(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t);
    static Vector2 EvaluateCatmullRomSplineAtIndex(Points controlPoints, int segment, float t);
    static Vector2 EvaluateCubicBezierCurve(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t);

    struct Place {
        int Index = -1;
        float T = 0;
    };
    /// The index is -1 when there is no segment.
    static Place FindClosestPointInCatmullRomSpline(Vector2 point, Points controlPoints);
    /// The index of a control point nearer than the radius, or -1.
    static int FindClosestControlPointInCatmullRomSpline(Vector2 point, Points controlPoints, float radius);
    /// The height at x, for points that go from left to right; none outside of them.
    static std::optional<float> EvaluateCatmullRomSplineAtX(Points controlPoints, float x);
};

} // namespace Client
