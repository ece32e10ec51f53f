#pragma once

#include "Engine/Math/Approximately.h"
#include "Engine/Math/Vector3.h"
#include "Support/List.h"

#include <optional>

namespace QorCore {

using Engine::Vector2;
using Engine::Vector3;
using Support::List;

/// Floating-point maths for what is seen. The rules compute in fixed point and never use it. Angles are in degrees.
class MathUtils {
public:
    // One range carried over to another.

    static float Map(float value, float low, float high, float mappedLow, float mappedHigh)
    {
        return (value - low) / (high - low) * (mappedHigh - mappedLow) + mappedLow;
    }
    static float MapClampedTo01(float value, float low, float high)
    {
        return std::clamp((value - low) / (high - low), 0.0f, 1.0f);
    }
    static float MapClamped(float value, float low, float high, float mappedLow, float mappedHigh)
    {
        return mappedLow + (mappedHigh - mappedLow) * MapClampedTo01(value, low, high);
    }
    static Vector2 MapClamped(float value, float low, float high, Vector2 mappedLow, Vector2 mappedHigh)
    {
        return mappedLow + (mappedHigh - mappedLow) * MapClampedTo01(value, low, high);
    }

    // Numbers.

    /// The remainder has the sign of the divisor.
    static int DivisorSignedMod(int dividend, int divisor);
    /// 35 to the power 1 gives 40, and 25 gives 20: halves go to the even neighbour.
    static float RoundToPowerOfTen(float value, int power);
    static bool Approximately(Vector2 a, Vector2 b)
    {
        return Engine::Approximately(a.X, b.X) && Engine::Approximately(a.Y, b.Y);
    }
    static bool HasNanValue(Vector2 v) { return std::isnan(v.X) || std::isnan(v.Y); }
    static bool HasNanValue(Vector3 v) { return HasNanValue(v.XY()) || std::isnan(v.Z); }

    // Noise: smooth, always the same.

    /// From 0 to 1; repeats after 16.
    static float SmoothNoise(double t);
    static float SmoothSignedNoise(double t) { return 2 * SmoothNoise(t) - 1; }
    /// Around 0. Each octave is twice as fine, and weaker by the decay.
    static float MultiNoise(float x, int octaves, float octaveDecay);

    // Directions and lines.

    /// Turned left from the way between the points, with length 1; 0 for equal points.
    static Vector2 MakeNormalFromDirection(Vector2 startPoint, Vector2 endPoint);
    static Vector2 MakeNormalFromDirection(Vector2 direction) { return {-direction.Y, direction.X}; }
    static Vector2 MakeDirectionFromNormal(Vector2 normal) { return {normal.Y, -normal.X}; }
    /// Counter-clockwise from the first to the second.
    static float SignedAngle(Vector3 vector1, Vector3 vector2);
    /// None for parallel lines.
    static std::optional<Vector2> LinesIntersection(Vector2 point1, Vector2 dir1, Vector2 point2, Vector2 dir2);
    /// Where a ray meets the plane at that depth.
    static Vector3 ProjectToZPlane(Vector3 origin, Vector3 direction, float zPlane);

    // Smooth curves through points.

    /// From the second point at 0 to the third at 1.
    static Vector2 CatmullRomSpline(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t);
    static Vector2 CatmullRomSplineDerivative(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t);
    /// Each point lies at its own index.
    static Vector2 CatmullRomSpline(const List<Vector2>& points, float t);
    /// Points along the curve, the first one at its start. The distances between them are used in turn.
    static List<Vector2> PointsOnSplineAtGivenDistances(
        const List<Vector2>& points, const List<float>& distances, int maxCount);
    static List<Vector2> EquidistantPointsOnSpline(const List<Vector2>& points, float distance, int maxCount)
    {
        return PointsOnSplineAtGivenDistances(points, {distance}, maxCount);
    }

    // Polygons whose sides don't cross.

    /// Puts the points into clockwise order.
    static void FixWindingOrder(List<Vector2>& points);
    /// Gives three indexes for each triangle, which count the points in clockwise order. False when the polygon can't
    /// be divided; what was found until then stays.
    static bool TriangulatePolygon(const List<Vector2>& vertices, List<int>& triangles);
};

/// Answers for one triangle whether points lie inside of it or on its sides. Its corners are in clockwise order.
class TriangleInclusionChecker {
public:
    TriangleInclusionChecker(Vector2 p1, Vector2 p2, Vector2 p3) : _p1(p1), _p2(p2), _p3(p3) { }

    bool IsClockwise() const;
    bool IsInsideTriangle(Vector2 point) const;

private:
    Vector2 _p1;
    Vector2 _p2;
    Vector2 _p3;
};

} // namespace QorCore
