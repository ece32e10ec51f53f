/*
 * Turns line segments into a field of bytes in two passes over each line. Measure lowers the
 * squared distances of the pixels near the line, and Wind notes where rows cross it. Only when all
 * lines are done can Make sum the crossings from left to right, which tells inside from outside,
 * and give each distance its sign. Both passes work in coordinates relative to the first pixel's
 * centre, so that pixel centres lie at whole numbers.
 */
#include "DistanceField.h"

namespace Engine {

namespace {

class FieldMaker {
public:
    // The squares start at the reach, not at infinity, so pixels that no line comes near end up at
    // exactly 0 or 255.
    FieldMaker(const Shape& shape, Vector2 origin, int width, int height, float reach)
        : _shape(shape),
          _origin(origin + Vector2 {0.5f, 0.5f}),
          _width(width),
          _height(height),
          _reach(reach),
          _squares(size_t(width) * size_t(height), reach * reach),
          _windings(size_t(width) * size_t(height))
    {
    }

    DistanceField Make()
    {
        for (const Shape::Line& line : _shape.Lines) {
            Measure(line);
            Wind(line);
        }
        DistanceField field {_width, _height, std::vector<uint8_t>(_squares.size())};
        for (int y = 0; y < _height; ++y) {
            int winding = 0;
            for (int x = 0; x < _width; ++x) {
                const size_t i = IndexOf(x, y);
                winding += _windings[i];
                const float distance = std::sqrt(_squares[i]) / _reach;
                // With a reach of 4, a pixel 1 away from the edge becomes 159 inside and 96
                // outside; one on the edge becomes 128.
                field.Distances[i] = uint8_t(std::lround(127.5f + 127.5f * (winding ? distance : -distance)));
            }
        }
        return field;
    }

private:
    const Shape& _shape;
    /// The centre of the first pixel.
    Vector2 _origin;
    int _width;
    int _height;
    float _reach;
    /// The square of each pixel's distance to the nearest line.
    std::vector<float> _squares;
    /// The difference of each pixel's winding number from its left neighbour's.
    std::vector<int8_t> _windings;

    size_t IndexOf(int x, int y) const { return size_t(y) * size_t(_width) + size_t(x); }

    /// Visits only the pixels within reach of the line.
    void Measure(const Shape::Line& line)
    {
        const Vector2 from = line.From - _origin, along = line.To - line.From;
        // This is the squared length, so that the dot product divided by it gives the position
        // along the line, from 0 to 1.
        const float length = along.SquaredLength();
        const Vector2 to = from + along;
        const int left = std::max(0, int(std::ceil(std::min(from.X, to.X) - _reach)));
        const int right = std::min(_width - 1, int(std::floor(std::max(from.X, to.X) + _reach)));
        const int bottom = std::max(0, int(std::ceil(std::min(from.Y, to.Y) - _reach)));
        const int top = std::min(_height - 1, int(std::floor(std::max(from.Y, to.Y) + _reach)));
        for (int y = bottom; y <= top; ++y) {
            for (int x = left; x <= right; ++x) {
                const Vector2 point = Vector2 {float(x), float(y)} - from;
                // Clamping measures beyond the ends to the end points. A line without length
                // counts as a point, which avoids a division by 0.
                const float phase = length > 0 ? std::clamp(Vector2::Dot(point, along) / length, 0.f, 1.f) : 0;
                float& square = _squares[IndexOf(x, y)];
                square = std::min(square, (point - along * phase).SquaredLength());
            }
        }
    }

    /// Marks where each row of pixels crosses the line.
    void Wind(const Shape::Line& line)
    {
        const Vector2 from = line.From - _origin, to = line.To - _origin;
        const int direction = from.Y < to.Y ? 1 : -1;
        const int bottom = std::max(0, int(std::ceil(std::min(from.Y, to.Y))));
        // The upper end is excluded, so a row through the joint of two lines counts once: from 0.5
        // to 3 covers rows 1 and 2, from 3 to 5 rows 3 and 4. Level lines cover no row, so the
        // division below is never by 0.
        const int top = std::min(_height, int(std::ceil(std::max(from.Y, to.Y))));
        for (int y = bottom; y < top; ++y) {
            const float crossing = from.X + (to.X - from.X) * (float(y) - from.Y) / (to.Y - from.Y);
            // A crossing at 2.3 takes effect from pixel 3. One left of the field counts from pixel
            // 0, as the whole row lies to its right; one beyond the right end changes nothing.
            const int x = std::max(0, int(std::ceil(crossing)));
            if (x < _width)
                _windings[IndexOf(x, y)] = int8_t(_windings[IndexOf(x, y)] + direction);
        }
    }
};

} // namespace

DistanceField MakeDistanceField(const Shape& shape, Vector2 origin, int width, int height, float reach)
{
    return FieldMaker(shape, origin, width, height, reach).Make();
}

} // namespace Engine
