/*
 * Checks the helpers for lists, geometry, hashes, exception texts and JSON, each with small inputs
 * whose results can be worked out by hand. The tests share no state. The list test works on one
 * list that shrinks from call to call, so its lines depend on their order, and the polygon test
 * compares areas instead of fixed triangles.
 */
#include "QorCore/LogRecorder.h"
#include "QorCore/Tools/ExceptionExtension.h"
#include "QorCore/Tools/HashBuilder.h"
#include "QorCore/Tools/ListUtils.h"
#include "QorCore/Tools/MathUtils.h"
#include "QorCore/Tools/SerializationExtensions.h"

#include <gtest/gtest.h>

using namespace QorCore;
using Numbers = List<int>;

static bool IsOdd(int number)
{
    return number % 2 == 1;
}

TEST(ListUtils, TakesListsApart)
{
    Numbers list = {1, 2, 3, 4, 5, 7};
    // The last argument limits how many matches are taken. The 5 and 7 are odd too but stay, and
    // the order of the rest is kept.
    EXPECT_EQ(ListUtils::Extract(list, IsOdd, 2), Numbers({1, 3}));
    EXPECT_EQ(list, Numbers({2, 4, 5, 7}));
    EXPECT_EQ(ListUtils::ExtractFirst(list, IsOdd), 5);
    // A limit of 0 means no limit. The list is 2, 4, 7 by now.
    EXPECT_EQ(ListUtils::Extract(list, IsOdd, 0), Numbers({7}));
    // With no match left the result is the default value of the element type, which for numbers
    // can't be told from a 0 that was found.
    EXPECT_EQ(ListUtils::ExtractFirst(list, IsOdd), 0);

    // The last part may be shorter than the size asked for.
    EXPECT_EQ(ListUtils::SplitList(Numbers({1, 2, 3}), 2), List<Numbers>({{1, 2}, {3}}));
    EXPECT_THROW(ListUtils::SplitList(Numbers({1}), 0), Support::ArgumentOutOfRangeException);

    EXPECT_TRUE(ListUtils::ContainsSequence(Numbers({1, 2, 3, 4}), Numbers({2, 3})));
    // A sequence that begins at the end and runs over it is no match.
    EXPECT_FALSE(ListUtils::ContainsSequence(Numbers({1, 2, 3}), Numbers({3, 4})));
    EXPECT_TRUE(ListUtils::ContainsSequence(Numbers(), Numbers()));

    // Takes from the end: 2 and 4 are left, and the third call finds the list empty.
    EXPECT_EQ(ListExtension::Pop(list), 4);
    EXPECT_EQ(ListExtension::Pop(list), 2);
    EXPECT_THROW(ListExtension::Pop(list), Support::InvalidOperationException);
}

TEST(MathUtils, DividesPolygonsIntoTrianglesOfTheSameArea)
{
    // Signed area by the shoelace formula, positive for points that run counterclockwise. The
    // remainder joins the last point to the first.
    const auto areaOf = [](const List<Vector2>& points) {
        float area = 0;
        for (int i = 0; i < points.Count(); ++i) {
            const Vector2 next = points[(i + 1) % points.Count()];
            area += (points[i].X * next.Y - points[i].Y * next.X) / 2;
        }
        return area;
    };
    // Stars are concave, so a wrong triangle would cover an area outside of them.
    for (int seed = 0; seed < 100; ++seed) {
        List<Vector2> star;
        for (int i = 0; i < 12; ++i) {
            // Odd seeds run counterclockwise and even ones clockwise, so both windings are tried.
            // The largest angle is 11 * 0.5 = 5.5, less than a full turn, so the outline doesn't
            // cross itself.
            const float angle = float(seed % 2 ? i : -i) * 0.5f;
            star.Add(
                Vector2 {std::cos(angle), std::sin(angle)} * (0.1f + MathUtils::SmoothNoise(seed * 0.77 + i * 0.3)));
        }
        List<int> triangles;
        ASSERT_TRUE(MathUtils::TriangulatePolygon(star, triangles));
        // A polygon of n points gives n - 2 triangles, here 10 with 3 indices each.
        ASSERT_EQ(triangles.Count(), 30);
        const float area = areaOf(star);
        // The indices refer to the points in their fixed order, so the star must be put into that
        // order before they are looked up.
        MathUtils::FixWindingOrder(star);
        float sum = 0;
        for (int i = 0; i < triangles.Count(); i += 3)
            sum += std::abs(areaOf({star[triangles[i]], star[triangles[i + 1]], star[triangles[i + 2]]}));
        EXPECT_NEAR(sum, std::abs(area), 1e-5f);
    }
    List<int> triangles;
    // Two points enclose nothing, which is reported by the result and not by an exception.
    EXPECT_FALSE(MathUtils::TriangulatePolygon({{0, 0}, {1, 1}}, triangles));
}

TEST(MathUtils, MeasuresLinesAndCurves)
{
    EXPECT_EQ(MathUtils::MapClamped(15, 0, 10, 0, 100), 100);
    // 25 lies halfway between two tens and goes to the lower one.
    EXPECT_EQ(MathUtils::RoundToPowerOfTen(25, 1), 20);
    // The result takes the sign of the divisor: 1 = -1 * -5 - 4. The % of C++ would give 1.
    EXPECT_EQ(MathUtils::DivisorSignedMod(1, -5), -4);
    // From up to right is a clockwise turn, hence negative.
    EXPECT_FLOAT_EQ(MathUtils::SignedAngle({0, 1}, {1, 0}), -90);
    // Each line is a point and a direction, not two points. The second one passes through (1, 1)
    // upwards and meets the horizontal axis at x = 1.
    EXPECT_EQ(MathUtils::LinesIntersection({0, 0}, {1, 0}, {1, 1}, {0, 1}), Vector2(1, 0));
    // The direction (2, 0) is parallel to the first line, so there is no intersection.
    EXPECT_FALSE(MathUtils::LinesIntersection({0, 0}, {1, 0}, {1, 1}, {2, 0}));
    // The two places are 16 apart, and the noise repeats there, also across zero.
    EXPECT_FLOAT_EQ(MathUtils::SmoothNoise(-1), MathUtils::SmoothNoise(15));

    const List<Vector2> way = {{0, 0}, {1, 0}, {2, 0}, {3, 0}};
    EXPECT_EQ(MathUtils::CatmullRomSpline(way, 1), way[1]);
    // The distances are steps from one point to the next and are used in turn: 0.5, then 0.5 + 1 =
    // 1.5, then 1.5 + 0.5 = 2.
    const List<Vector2> points = MathUtils::PointsOnSplineAtGivenDistances(way, {0.5f, 1}, 4);
    ASSERT_EQ(points.Count(), 4);
    for (const int i : {1, 2, 3})
        EXPECT_NEAR(points[i].X, (List<float> {0, 0.5f, 1.5f, 2})[i], 1e-4f);
    // Without distances only the starting point remains.
    EXPECT_EQ(MathUtils::PointsOnSplineAtGivenDistances(way, {}, 4).Count(), 1);
}

TEST(HashBuilder, HashesFieldsInAnyOrder)
{
    EXPECT_EQ(HashBuilder().GetHash(), 0xFFFFFFFF);
    // Fixed values catch a change of the algorithm itself, which a comparison of two builders
    // would miss.
    EXPECT_EQ(HashBuilder::Instance({"gem", "ab"}, false).GetHash(), 0x5003D8B6);
    HashBuilder object(HashBuilder::HashType::Object, true);
    object.AddField("a", 5);
    object.AddField("b", true);
    HashBuilder other(HashBuilder::HashType::Object);
    other.AddField("b", true);
    other.AddField("a", 5);
    EXPECT_EQ(object.GetHash(), 0x87E0E248);
    // Neither the order of the fields nor keeping the JSON beside the hash may change the result.
    EXPECT_EQ(object.GetHash(), other.GetHash());
    HashBuilder array(HashBuilder::HashType::Array, true);
    array.Append("x");
    array.Append(&object);
    EXPECT_EQ(Support::ToJsonText(*array.GetJson()), R"(["x",{"a":5,"b":true}])");
}

TEST(ExceptionExtension, TellsTheCauses)
{
    const auto cause = std::make_exception_ptr(Support::KeyNotFoundException("No key"));
    const std::string text = ToFullString(std::make_exception_ptr(Support::ProtocolException("Bad record", cause)));
    // Only the beginning of the trace is compared, since the places after it depend on the build.
    EXPECT_TRUE(text.starts_with("ProtocolException: Bad record\n  at ")) << text;
    EXPECT_NE(text.find("\n\nCaused by:\nKeyNotFoundException: No key\n  at "), std::string::npos) << text;
}

TEST(SerializationExtensions, LeavesWrongElementsOut)
{
    LogRecorder log;
    const auto array = SerializationExtensions::Serialize(
        Numbers({1, 2, 3}), [](int number, auto&) { return Support::JsonValue(number * 10); });
    EXPECT_EQ(Support::ToJsonText(array), "[10,20,30]");
    // The old element must be gone afterwards: the target is replaced, not extended.
    Numbers target = {7};
    SerializationExtensions::Deserialize(array, target, [](const Support::JsonValue& node) {
        // One bad element is logged and left out, and the elements after it are still read.
        return node.GetInt() == 20 ? throw Support::ArgumentException("Twenty") : node.GetInt();
    });
    EXPECT_EQ(target, Numbers({10, 30}));
    EXPECT_EQ(log.Take(), "Failed to deserialize 20 to Int32\n");
}
