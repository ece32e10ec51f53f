/*
 * Computes rounding, noise, angles, curves and triangles, and keeps no state between calls. The
 * sign of Cross tells left from right, and the signed angle, the winding order and the
 * triangulation all rest on it. Distances along a curve are found by walking the spline through
 * the points in short steps. TriangulatePolygon first puts its copy of the points into clockwise
 * order, then cuts off one triangle after another, and TriangleInclusionChecker decides which
 * corner may go.
 */
#include "QorCore/Tools/MathUtils.h"

#include "Engine/Math/Random.h"
#include "Support/Division.h"

#include <numbers>

namespace QorCore {

namespace {

constexpr float DegreesPerRadian = 180 / std::numbers::pi_v<float>;

/// In steps of 1/252.
constexpr uint8_t Noise[256] = {141, 222, 25, 37, 246, 77, 5, 194, 159, 65, 189, 91, 203, 176, 241, 215, 189, 166, 236,
    135, 7, 215, 119, 198, 241, 63, 166, 13, 230, 40, 28, 95, 120, 222, 63, 97, 139, 26, 146, 63, 3, 187, 55, 104, 71,
    46, 234, 222, 196, 99, 40, 195, 204, 18, 35, 158, 158, 113, 32, 33, 0, 248, 223, 1, 53, 198, 55, 245, 251, 42, 223,
    42, 74, 80, 246, 50, 138, 224, 173, 160, 52, 46, 240, 247, 176, 50, 247, 247, 228, 98, 76, 5, 92, 106, 42, 239, 37,
    67, 16, 84, 77, 209, 154, 150, 0, 152, 173, 181, 86, 16, 79, 90, 209, 78, 123, 178, 80, 47, 123, 120, 180, 45, 14,
    65, 249, 240, 5, 243, 191, 91, 216, 103, 4, 140, 201, 107, 93, 96, 148, 215, 2, 115, 11, 181, 46, 159, 244, 244, 50,
    30, 193, 62, 237, 209, 241, 118, 88, 131, 90, 228, 134, 64, 198, 118, 27, 150, 191, 199, 204, 94, 220, 75, 9, 110,
    242, 250, 23, 53, 87, 131, 156, 92, 235, 37, 87, 70, 236, 179, 139, 23, 79, 175, 81, 78, 45, 204, 20, 160, 38, 184,
    176, 79, 123, 41, 184, 12, 20, 252, 153, 136, 236, 103, 8, 60, 189, 152, 88, 211, 64, 116, 166, 107, 37, 14, 250,
    234, 163, 8, 205, 126, 85, 214, 53, 33, 251, 187, 144, 243, 33, 161, 229, 201, 105, 27, 43, 111, 95, 38, 15, 216,
    107, 75, 36, 116, 236, 158};

float NoiseAt(int index)
{
    // The mask lets the table go round: -1 reads entry 255, and 256 reads entry 0.
    return float(Noise[index & 255]) / 252;
}

/// Above 0 when b lies left of a.
float Cross(Vector2 a, Vector2 b)
{
    return a.X * b.Y - a.Y * b.X;
}

} // namespace

int MathUtils::DivisorSignedMod(int dividend, int divisor)
{
    // The second remainder takes the added divisor away again where it wasn't needed: 7 by 5 gives
    // 2, then 7, then 2. For -7 the result is 3.
    return Support::Remainder(Support::Remainder(dividend, divisor) + divisor, divisor);
}

float MathUtils::RoundToPowerOfTen(float value, int power)
{
    const double unit = std::pow(10.0, power);
    // 1234 to the power 2 becomes 12.34, then 12, then 1200. A negative power rounds decimals.
    return float(unit * std::nearbyint(double(value) / unit));
}

float MathUtils::SmoothNoise(double t)
{
    // One unit of t spans 16 entries, so 16 units go once through all 256.
    const float x = float(std::fmod(t, 16) * 16);
    // Unlike a cast, floor keeps f between 0 and 1 for a negative t too: -0.5 gives -1 and 0.5.
    const float start = std::floor(x);
    const float f = x - start;
    const int i = int(start);
    const float q0 = NoiseAt(i - 1);
    const float q1 = NoiseAt(i);
    const float q2 = NoiseAt(i + 1);
    const float q3 = NoiseAt(i + 2);
    // A Catmull-Rom curve in nested form. It gives q1 at f = 0 and q2 at 1, so neighbouring pieces
    // join.
    return q1
        + f
        * (-0.5f * q0 + 0.5f * q2
            + f * (q0 - 2.5f * q1 + 2 * q2 - 0.5f * q3 + f * (-0.5f * q0 + 1.5f * q1 - 1.5f * q2 + 0.5f * q3)));
}

float MathUtils::MultiNoise(float x, int octaves, float octaveDecay)
{
    float sum = 0;
    float strength = 1;
    for (int i = 0; i < octaves; ++i) {
        sum += strength * (Engine::GradientNoise(x, 0) - 0.5f);
        // With a decay of 2 the strengths are 1, 0.5, 0.25, for x, 2x, 4x.
        strength /= octaveDecay;
        x *= 2;
    }
    return sum;
}

Vector2 MathUtils::MakeNormalFromDirection(Vector2 startPoint, Vector2 endPoint)
{
    // Closer points count as equal, which also avoids a division by 0.
    constexpr float ShortestLength = 1e-5f;
    const Vector2 direction = endPoint - startPoint;
    const float length = direction.Length();
    return length > ShortestLength ? MakeNormalFromDirection(direction) / length : Vector2::Zero;
}

float MathUtils::SignedAngle(Vector3 vector1, Vector3 vector2)
{
    constexpr float SmallestDivisor = 1e-15f;
    const float divisor = std::sqrt(vector1.SquaredLength() * vector2.SquaredLength());
    if (divisor < SmallestDivisor)
        return 0;
    // Rounding can push the cosine slightly past 1, where acos would give NaN.
    const float angle = std::acos(std::clamp(Vector3::Dot(vector1, vector2) / divisor, -1.0f, 1.0f)) * DegreesPerRadian;
    // Only X and Y decide the sign, while Z adds to the size. From the X axis to the Y axis it is
    // 90, and back -90.
    return Cross(vector1.XY(), vector2.XY()) < 0 ? -angle : angle;
}

std::optional<Vector2> MathUtils::LinesIntersection(Vector2 point1, Vector2 dir1, Vector2 point2, Vector2 dir2)
{
    const float determinant = Cross(dir1, dir2);
    if (Engine::Approximately(determinant, 0))
        return std::nullopt;
    // Both lines are endless, so the result may lie behind either point. The X axis and an upright
    // line through (2, -1) give (2, 0).
    return (dir1 * Cross(point2, dir2) - dir2 * Cross(point1, dir1)) / determinant;
}

Vector3 MathUtils::ProjectToZPlane(Vector3 origin, Vector3 direction, float zPlane)
{
    // From Z 10 with a direction of Z -2, the plane at 0 is 5 directions away. A parallel ray
    // never meets the plane and moves on by one direction instead.
    return origin + direction * (Engine::Approximately(direction.Z, 0) ? 1 : (zPlane - origin.Z) / direction.Z);
}

Vector2 MathUtils::CatmullRomSpline(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t)
{
    return 0.5f
        * (2 * p1 + (p2 - p0) * t + (2 * p0 - 5 * p1 + 4 * p2 - p3) * (t * t)
            + (3 * p1 - p0 - 3 * p2 + p3) * (t * t * t));
}

Vector2 MathUtils::CatmullRomSplineDerivative(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, float t)
{
    // At 0 this is half the way from p0 to p2, at 1 half of that from p1 to p3, so joined pieces
    // share their direction.
    return 0.5f * (p2 - p0 + (2 * p0 - 5 * p1 + 4 * p2 - p3) * (2 * t) + (3 * p1 - p0 - 3 * p2 + p3) * (3 * t * t));
}

Vector2 MathUtils::CatmullRomSpline(const List<Vector2>& points, float t)
{
    const int i = int(t);
    // The end points stand in for missing neighbours: with 4 points, t = 2.25 uses the points 1,
    // 2, 3 and 3 at 0.25. The list must not be empty.
    const auto pointAt = [&](int index) { return points[std::clamp(index, 0, points.Count() - 1)]; };
    return CatmullRomSpline(pointAt(i - 1), pointAt(i), pointAt(i + 1), pointAt(i + 2), t - float(i));
}

List<Vector2> MathUtils::PointsOnSplineAtGivenDistances(
    const List<Vector2>& points, const List<float>& distances, int maxCount)
{
    if (points.IsEmpty())
        return {};
    List<Vector2> result = {points.First()};
    if (distances.IsEmpty())
        return result;

    // The way is measured along short straight pieces.
    constexpr float Step = 0.01f;
    const float end = float(points.Count() - 1);
    float walked = 0;
    Vector2 last = points.First();
    for (float t = Step; t <= end && result.Count() < maxCount; t += Step) {
        const Vector2 next = CatmullRomSpline(points, t);
        // The number of points found so far, less the first, picks the distance, starting over
        // after the last one.
        const float target = distances[(result.Count() - 1) % distances.Count()];
        float distance = walked + Vector2::Distance(last, next);
        if (distance > target) {
            // With 9.9 walked, a piece of 0.4 and a target of 10, the point lies a quarter along
            // the piece, and 0.3 carries over to the next distance.
            result.Add(Vector2::Lerp(last, next, (target - walked) / (distance - walked)));
            distance -= target;
        }
        walked = distance;
        last = next;
    }
    return result;
}

void MathUtils::FixWindingOrder(List<Vector2>& points)
{
    if (points.IsEmpty())
        return;
    // At its rightmost corner a polygon turns the way that it goes round.
    const auto corner = std::max_element(points.begin(), points.end(), [](Vector2 a, Vector2 b) { return a.X < b.X; });
    const Vector2 previous = corner == points.begin() ? points.back() : corner[-1];
    const Vector2 next = corner + 1 == points.end() ? points.front() : corner[1];
    // Above 0 is a left turn, thus counter-clockwise: (0, 0), (1, 0), (0, 1) gets reversed.
    if (Cross(*corner - previous, next - *corner) > 0)
        std::reverse(points.begin(), points.end());
}

/// Whether the triangle at that index can be cut off, when none before it could.
static bool IsEar(const List<Vector2>& points, int index)
{
    const TriangleInclusionChecker triangle(points[index], points[index + 1], points[index + 2]);
    // A corner that bends the other way is a dent whose triangle lies outside the polygon. Three
    // points in one line don't pass either.
    if (!triangle.IsClockwise())
        return false;
    for (int i = index + 3; i < points.Count(); ++i) {
        if (triangle.IsInsideTriangle(points[i]))
            return false;
    }
    return true;
}

bool MathUtils::TriangulatePolygon(const List<Vector2>& vertices, List<int>& triangles)
{
    triangles.Clear();
    List<Vector2> points = vertices;
    FixWindingOrder(points);
    // Numbered after the reordering, so the triangles refer to the clockwise points, which may run
    // opposite to the caller's.
    List<int> indexes;
    for (int i = 0; i < points.Count(); ++i)
        indexes.Add(i);

    while (points.Count() > 3) {
        int ear = 0;
        while (ear + 2 < points.Count() && !IsEar(points, ear))
            ++ear;
        if (ear + 2 == points.Count())
            return false;
        triangles.AddRange({indexes[ear], indexes[ear + 1], indexes[ear + 2]});
        // The middle corner leaves both lists at once, so that they stay in step. A square loses
        // 0, 1, 2 and keeps 0, 2, 3 as its last triangle.
        points.RemoveAt(ear + 1);
        indexes.RemoveAt(ear + 1);
    }
    // The loop stops at three, so this catches only input that had fewer.
    if (points.Count() < 3)
        return false;
    triangles.AddRange(indexes);
    return true;
}

bool TriangleInclusionChecker::IsClockwise() const
{
    return Cross(_p2 - _p1, _p3 - _p2) < 0;
}

bool TriangleInclusionChecker::IsInsideTriangle(Vector2 point) const
{
    // A point inside lies to the right of all three sides, and 0 means on the line of one. That
    // holds only for clockwise corners, which is why IsEar asks for the order first.
    return Cross(_p2 - _p1, point - _p1) <= 0 && Cross(_p3 - _p2, point - _p2) <= 0
        && Cross(_p1 - _p3, point - _p3) <= 0;
}

} // namespace QorCore
