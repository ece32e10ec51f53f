/*
 * Evaluates smooth curves and searches them for the place nearest to a point or for the height at
 * a given X. Both searches work by halving a range of t within a segment and evaluate the curve
 * anew at each step, without any stored state. The neighbours that a segment needs beyond the ends
 * of the list are replaced by the end points.
 */
#include "CommonUI/Animations/SplineUtils.h"

namespace Client {

using Engine::Vector2;

static float Distance(Vector2 a, Vector2 b)
{
    return std::hypot(a.X - b.X, a.Y - b.Y);
}

// The curve runs from p1 at t = 0 to p2 at t = 1; p0 and p3 only shape the tangents.
Vector2 SplineUtils::EvaluateCatmullRomSpline(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t)
{
    return (p1 * 2 + (p2 - p0) * t + (p0 * 2 - p1 * 5 + p2 * 4 - p3) * (t * t)
               + (p1 * 3 - p0 - p2 * 3 + p3) * (t * t * t))
        * 0.5f;
}

// The slope by t, not a unit vector: at t = 0 it is half of p2 - p0.
Vector2 SplineUtils::EvaluateCatmullRomSplineDerivative(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t)
{
    return (p2 - p0 + (p0 * 2 - p1 * 5 + p2 * 4 - p3) * (2 * t) + (p1 * 3 - p0 - p2 * 3 + p3) * (3 * t * t)) * 0.5f;
}

Vector2 SplineUtils::EvaluateCatmullRomSplineAtIndex(Points controlPoints, int segment, float t)
{
    // In segment 0 the index -1 becomes 0, so the first point counts twice; the last one does
    // likewise in the last segment. The list must not be empty.
    const auto at
        = [&](int index) { return controlPoints[size_t(std::clamp(index, 0, int(controlPoints.size()) - 1))]; };
    return EvaluateCatmullRomSpline(at(segment - 1), at(segment), at(segment + 1), at(segment + 2), t);
}

Vector2 SplineUtils::EvaluateCubicBezierCurve(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t)
{
    const float s = 1 - t;
    return p0 * (s * s * s) + p1 * (3 * s * s * t) + p2 * (3 * s * t * t) + p3 * (t * t * t);
}

int SplineUtils::FindClosestControlPointInCatmullRomSpline(Vector2 point, Points controlPoints, float radius)
{
    int closest = -1;
    for (size_t i = 0; i < controlPoints.size(); ++i) {
        const float distance = Distance(point, controlPoints[i]);
        // The radius shrinks to the best distance so far. A point exactly on it doesn't count, so
        // the first of equally near points wins.
        if (distance >= radius)
            continue;
        radius = distance;
        closest = int(i);
    }
    return closest;
}

SplineUtils::Place SplineUtils::FindClosestPointInCatmullRomSpline(Vector2 point, Points controlPoints)
{
    constexpr int Steps = 16;
    const int nearest = FindClosestControlPointInCatmullRomSpline(point, controlPoints, INFINITY);
    Place best;
    float bestDistance = INFINITY;
    // Only the segments on both sides of the nearest control point are searched. For the last of
    // four points, number 3, that is segment 2, as segment 3 doesn't exist. With an empty list
    // nearest is -1 and the loop doesn't run.
    for (int segment = std::max(nearest - 1, 0); segment <= nearest; ++segment) {
        if (segment >= int(controlPoints.size()) - 1)
            break;
        float low = 0, high = 1;
        for (int step = 0; step < Steps; ++step) {
            const auto distanceAt
                = [&](float t) { return Distance(point, EvaluateCatmullRomSplineAtIndex(controlPoints, segment, t)); };
            // Each step compares the two ends of the range and moves the farther one to the
            // middle. The best end seen is kept across both segments.
            const float lowDistance = distanceAt(low), highDistance = distanceAt(high);
            const bool isLowNearer = lowDistance < highDistance;
            const float nearer = isLowNearer ? low : high;
            if (std::min(lowDistance, highDistance) < bestDistance) {
                bestDistance = std::min(lowDistance, highDistance);
                best = {segment, nearer};
            }
            (isLowNearer ? high : low) = (low + high) / 2;
        }
    }
    return best;
}

std::optional<float> SplineUtils::EvaluateCatmullRomSplineAtX(Points controlPoints, float x)
{
    constexpr int Steps = 8;
    constexpr float Tolerance = 0.25f;
    // Written as a negation so that a NaN for x is turned away too.
    if (controlPoints.size() < 2 || !(x >= controlPoints.front().X && x <= controlPoints.back().X))
        return std::nullopt;
    size_t segment = 0;
    // Stops at the last segment, so the X of the last point still belongs to it. With points at X
    // 0, 10 and 20, both 10 and 20 fall into segment 1.
    while (segment + 2 < controlPoints.size() && x >= controlPoints[segment + 1].X)
        ++segment;
    const float start = controlPoints[segment].X, width = controlPoints[segment + 1].X - start;
    // The first guess treats the segment as a straight line: x = 4 between 0 and 10 gives t = 0.4.
    // Points with the same X would divide by zero, so they start at 0.
    float low = 0, high = 1, t = width > 0 ? (x - start) / width : 0;
    Vector2 point;
    for (int step = 0; step < Steps; ++step) {
        point = EvaluateCatmullRomSplineAtIndex(controlPoints, int(segment), t);
        if (std::abs(point.X - x) < Tolerance)
            break;
        (x < point.X ? high : low) = t;
        // If the curve at 0.4 lies right of x, the range becomes 0 to 0.4 and the next t is 0.2.
        // This relies on X growing with t.
        t = (low + high) / 2;
    }
    return point.Y;
}

} // namespace Client
