/*
 * Turns draw items into vertex lists and batches, which the chip then sends to OpenGL. A frame
 * starts with BeginFrame; each target then takes Begin, its Draw calls and End. Draw drops what
 * lies outside the visible area and appends the rest to the last batch, or to a new one if the
 * look differs. Plain items and those with a shader fill separate lists, and a batch is a run of
 * indexes in one of them. Batches hold plain pointers to materials, values and textures, so these
 * must live until End.
 */
#include "Painter.h"

#include "DrawingLoaders.h"
#include "Engine/Core/World.h"
#include "Engine/Host/Screen.h"
#include "PainterChip.h"

#include <cmath>

namespace Engine {

namespace {

// There is no division by a fourth component, so the matrix may move, turn, scale and skew, but
// not project.
Vector3 Place(const Matrix4& matrix, Vector3 point)
{
    const Vector4* columns = matrix.Columns;
    return {columns[0].X * point.X + columns[1].X * point.Y + columns[2].X * point.Z + columns[3].X,
        columns[0].Y * point.X + columns[1].Y * point.Y + columns[2].Y * point.Z + columns[3].Y, 0};
}

/// Multiplies packed colours by a Color.
class Tinter {
public:
    explicit Tinter(const Color& tint)
        : _isWhite(tint == Color::White), _factors {Part(tint.R), Part(tint.G), Part(tint.B), Part(tint.A)}
    {
    }

    uint32_t operator()(uint32_t color) const
    {
        if (_isWhite)
            return color;
        uint32_t result = 0;
        // Each byte is scaled by itself. With a factor of 128, 255 becomes (255 × 128 + 128) >> 8
        // = 128. The result never exceeds 255, so it can't spill into the next byte.
        for (int i = 0; i < 4; ++i)
            result |= ((color >> 8 * i & 255) * _factors[i] + 128) >> 8 << 8 * i;
        return result;
    }

private:
    // 1 becomes 256 rather than 255, so that the shift by 8 gives full colours back unchanged.
    // Tints outside 0 to 1 are clamped.
    static uint32_t Part(float value) { return uint32_t(std::clamp(value, 0.f, 1.f) * 256 + 0.5f); }

    bool _isWhite;
    uint32_t _factors[4];
};

Rect BoundsOf(const Mesh& shape, const Matrix4& toPixels)
{
    const Rect own = shape.Bounds();
    const Vector2 min = own.Min, max = own.Max();
    Vector2 low {INFINITY, INFINITY}, high {-INFINITY, -INFINITY};
    // All four corners are needed once the matrix turns the shape: a square turned by 45° has two
    // opposite corners exactly above each other, which alone would give a width of 0.
    for (const Vector2 corner : {min, max, Vector2 {min.X, max.Y}, Vector2 {max.X, min.Y}}) {
        const Vector3 place = Place(toPixels, corner);
        low = {std::min(low.X, place.X), std::min(low.Y, place.Y)};
        high = {std::max(high.X, place.X), std::max(high.Y, place.Y)};
    }
    return Rect::Between(low, high);
}

Texture* FirstPicture(const DrawItem& item)
{
    return item.Pictures.empty() ? nullptr : item.Pictures[0].Get();
}

/// Whether the values are equal except for those that the vertices carry.
bool AreAlike(const ShaderValues* a, const ShaderValues* b, const Shader& shader)
{
    // Checks one direction only: every value must be carried by the vertices or have an equal in
    // the other set. The order of the values doesn't matter, and null counts as an empty set.
    const auto isCovered = [&shader](const ShaderValues* values, const ShaderValues* others) {
        return !values || std::ranges::all_of(values->All(), [&](const ShaderValues::Value& value) {
            const ShaderValues::Value* other = others ? others->Find(value.Property) : nullptr;
            return shader.Carries(value.Property) || (other && *other == value);
        });
    };
    // Both directions are needed, since a set with one extra value still covers the smaller one.
    return a == b || (isCovered(a, b) && isCovered(b, a));
}

const ClipArea NoClip;

} // namespace

Painter::Painter(World& world) : _world(world), _chip(std::make_unique<Chip>())
{
    Resources& resources = world.Resources();
    resources.AddLoader(std::make_unique<TextureLoader>());
    resources.AddLoader(std::make_unique<SpriteLoader>());
    resources.AddLoader(std::make_unique<ShaderLoader>());
}

Painter::~Painter() = default;

// The count and the records add up over all targets of a frame, while Begin empties the batches
// for each target.
void Painter::BeginFrame()
{
    _drawCallCount = 0;
    _items.clear();
}

void Painter::Begin(RenderTexture* target, std::optional<Color> background)
{
    _targetSize = target ? target->Size() : _world.Part<Screen>().Size();
    _batches.clear();
    _plainVertices.clear();
    _plainIndexes.clear();
    _fullVertices.clear();
    _fullIndexes.clear();
    _chip->Begin(target, _targetSize, background);
}

void Painter::Draw(const DrawItem& item)
{
    if (item.Shape.IsEmpty() || item.Tint.A <= 0)
        return;
    const ClipArea& clip = item.Clip ? *item.Clip : NoClip;
    Shader* shader = item.Look ? item.Look->GetShader() : nullptr;
    // A shader that places the vertices may move them anywhere on the target.
    const Rect visible = clip.Bounds().Intersection({{}, _targetSize});
    // The bounds are those of the transformed mesh, so an item outside the clip or the target
    // costs no vertices.
    const Rect area = shader && shader->PlacesVertices() ? visible : BoundsOf(item.Shape, item.ToPixels);
    if (!area.Overlaps(visible))
        return;
    if (shader)
        DrawWithShader(item, clip, *shader);
    else
        DrawPlain(item, clip);
    // This comes after drawing, so that the count is already the number of the draw call that took
    // the item.
    if (_keepsItems)
        KeepItem(item, area.Intersection(visible));
}

void Painter::DrawPlain(const DrawItem& item, const ClipArea& clip)
{
    // Only the last batch may grow. Joining an earlier one would put the item beneath those drawn
    // in between.
    Batch* last
        = _batches.empty() || _batches.back().Program || _batches.back().Clip != clip ? nullptr : &_batches.back();
    // Where sharing pictures doesn't pay, the limit is the count that the batch already has, so an
    // item joins only if it brings no new picture. A new batch may always take up to MostPictures.
    if (!last || !PlacePictures(*last, item, _chip->SharesPictures() ? MostPictures : last->PictureCount))
        PlacePictures(StartBatch(item, clip, nullptr), item, MostPictures);

    const Tinter tint(item.Tint);
    // The place is worked into uv here, so materials that differ only in it can share a batch.
    const Vector4 part = item.Look ? item.Look->MainTexturePlace() : Vector4 {1, 1, 0, 0};
    const uint32_t first = uint32_t(_plainVertices.size());
    for (const Vertex& vertex : item.Shape.Vertices) {
        // A picture index beyond the item's pictures, or a negative one, falls back to the first.
        const int place = size_t(vertex.Picture) < _places.size() ? _places[size_t(vertex.Picture)] : _places[0];
        const Vector2 uv = vertex.Uv * Vector2 {part.X, part.Y} + Vector2 {part.Z, part.W};
        _plainVertices.push_back({Place(item.ToPixels, vertex.Position), tint(vertex.Color), uv, vertex.Edge, place});
    }
    // Mesh indexes start at 0, but the list holds many meshes: with 100 vertices before it, corner
    // 2 becomes 102.
    for (const uint16_t corner : item.Shape.Triangles)
        _plainIndexes.push_back(first + corner);
    _batches.back().IndexCount += uint32_t(item.Shape.Triangles.size());
}

bool Painter::PlacePictures(Batch& batch, const DrawItem& item, int mostPictures)
{
    // The material's texture replaces every picture of the item.
    Texture* ownPicture = item.Look ? item.Look->MainTexture() : nullptr;
    const int oldCount = batch.PictureCount;
    _places.clear();
    // Runs at least once, so an item without pictures still gets a place, with null for plain
    // white.
    for (size_t i = 0; i < std::max<size_t>(1, item.Pictures.size()); ++i) {
        Texture* picture = ownPicture ? ownPicture : i < item.Pictures.size() ? item.Pictures[i].Get() : nullptr;
        const auto end = batch.Pictures.begin() + batch.PictureCount;
        const auto found = std::find(batch.Pictures.begin(), end, picture);
        // This must precede the write below, because in a full batch the end lies past the array.
        // Restoring the count is enough to undo the additions, as entries beyond it are not read.
        if (found == end && batch.PictureCount == mostPictures) {
            batch.PictureCount = oldCount;
            return false;
        }
        if (found == end) {
            *found = picture;
            ++batch.PictureCount;
        }
        // If the batch holds A and B and the item brings B and C, the places are 1 and 2.
        _places.push_back(int(found - batch.Pictures.begin()));
    }
    return true;
}

void Painter::DrawWithShader(const DrawItem& item, const ClipArea& clip, Shader& shader)
{
    // True when the vertices are transformed here rather than in the shader.
    const bool isPlaced = !shader.PlacesVertices();
    // A shader that places the vertices gets matrix and tint as uniforms, which hold for a whole
    // draw call, so its items never join.
    const auto fits = [&](const Batch& batch) {
        return isPlaced && batch.Program == &shader && batch.Clip == clip && batch.Pictures[0] == FirstPicture(item)
            && AreAlike(&batch.Look->Values(), &item.Look->Values(), shader)
            && AreAlike(batch.Values, item.Values, shader);
    };
    if (_batches.empty() || !fits(_batches.back()))
        StartBatch(item, clip, &shader);

    // Otherwise the tint goes to the shader as Fade, and applying it here too would count it
    // twice.
    const Tinter tint(isPlaced ? item.Tint : Color::White);
    const VertexData carried = CarriedData(shader, item);
    const uint32_t first = uint32_t(_fullVertices.size());
    const Mesh& shape = item.Shape;
    for (size_t i = 0; i < shape.Vertices.size(); ++i) {
        FullVertex& vertex = _fullVertices.emplace_back();
        vertex.Corner = shape.Vertices[i];
        vertex.Corner.Color = tint(vertex.Corner.Color);
        if (isPlaced) {
            vertex.Corner.Position = Place(item.ToPixels, vertex.Corner.Position);
            // Every vertex of the item gets the same data, in place of any that the mesh has.
            vertex.Data = carried;
        } else if (i < shape.Data.size()) {
            vertex.Data = shape.Data[i];
        }
    }
    for (const uint16_t corner : shape.Triangles)
        _fullIndexes.push_back(first + corner);
    _batches.back().IndexCount += uint32_t(shape.Triangles.size());
}

const ShaderValues::Value* Painter::FindValue(const Material& look, const ShaderValues* own, int property)
{
    const ShaderValues::Value* found = own ? own->Find(property) : nullptr;
    return found ? found : look.Values().Find(property);
}

// Values written into the vertices may differ from item to item within one draw call, which is why
// AreAlike passes over them. An item's own value wins over the material's, and that over the
// shader's default.
VertexData Painter::CarriedData(const Shader& shader, const DrawItem& item)
{
    VertexData data;
    for (const Shader::Carried& carried : shader.CarriedValues()) {
        const ShaderValues::Value* value = FindValue(*item.Look, item.Values, carried.Property);
        const Vector4& numbers = value ? value->Vectors[0] : carried.Default;
        // Place counts floats from Uv1.X on: 2 is Uv2.X and 6 is Normal.X. This needs the members
        // of VertexData to be floats without gaps, in their present order.
        std::copy_n(&numbers.X, carried.Count, &data.Uv1.X + carried.Place);
    }
    return data;
}

// The caller must append its indexes right afterwards, as the run begins at the list's present
// end. The reference holds until the next batch is added.
Painter::Batch& Painter::StartBatch(const DrawItem& item, const ClipArea& clip, Shader* shader)
{
    ++_drawCallCount;
    Batch& batch = _batches.emplace_back();
    batch.Program = shader;
    batch.Look = item.Look;
    batch.Values = item.Values;
    batch.Clip = clip;
    batch.PictureCount = 0;
    batch.FirstIndex = uint32_t((shader ? _fullIndexes : _plainIndexes).size());
    batch.IndexCount = 0;
    batch.Fade = Color::White;
    if (shader)
        batch.Pictures[0] = FirstPicture(item);
    if (shader && shader->PlacesVertices()) {
        batch.Placement = item.ToPixels;
        batch.Fade = item.Tint;
    }
    return batch;
}

void Painter::End()
{
    _chip->Draw(*this);
}

void Painter::KeepItem(const DrawItem& item, const Rect& area)
{
    // The values are copied, so that the record doesn't depend on the item's pointer after the
    // frame.
    _items.push_back({
        .SourceId = item.Source ? item.Source->Id() : 0,
        .Sprite = item.Sprite,
        .Look = item.Look,
        .Values = item.Values ? *item.Values : ShaderValues(),
        .Area = area,
        .Tint = item.Shape.Vertices.empty() ? item.Tint : item.Tint * Color::FromBytes(item.Shape.Vertices[0].Color),
        .DrawCall = _drawCallCount,
    });
}

PixelImage Painter::ReadScreen() const
{
    return _chip->Read(_world.Part<Screen>().Size());
}

} // namespace Engine
