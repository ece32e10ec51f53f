#pragma once

#include "ClipArea.h"
#include "Engine/Math/Matrix4.h"
#include "Material.h"
#include "Mesh.h"
#include "PixelImage.h"
#include "RenderTexture.h"
#include "Sprite.h"

#include <memory>
#include <optional>
#include <span>

namespace Engine {

class World;

/// One thing to draw: triangles and their look.
struct DrawItem {
    const Mesh& Shape;
    /// From the object's space to the pixels of the target. Depth has no effect.
    const Matrix4& ToPixels;
    /// The textures that the vertices' picture indexes refer to. Null is plain white.
    std::span<const Handle<Texture>> Pictures;
    Color Tint = Color::White;
    /// Null draws the picture in its own colours.
    const Material* Look = nullptr;
    /// Values that override the material's.
    const ShaderValues* Values = nullptr;
    const ClipArea* Clip = nullptr;
    /// The object that it shows, for code that reads the frame as data.
    const EngineObject* Source = nullptr;
    const Engine::Sprite* Sprite = nullptr;
};

/// A record of a drawn item.
struct DrawnItem {
    /// The id of the source, or 0.
    int SourceId;
    Handle<const Engine::Sprite> Sprite;
    Handle<const Material> Look;
    ShaderValues Values;
    /// In pixels, clipped by masks and the screen.
    Rect Area;
    /// Of the first vertex.
    Color Tint;
    int DrawCall;
};

/// Draws items in order, later ones over earlier ones, and joins neighbours that look alike into few draw calls.
/// Without a graphics context it skips only the last step, so that a frame can still be read as data.
class Painter {
public:
    explicit Painter(World& world);
    ~Painter();

    /// Resets the counts and the recorded items.
    void BeginFrame();
    /// Begins to draw to a target; null is the screen. Without a colour the target isn't cleared.
    void Begin(RenderTexture* target, std::optional<Color> background);
    void Draw(const DrawItem& item);
    void End();

    /// In this frame.
    int DrawCallCount() const { return _drawCallCount; }

    /// Records what a frame draws.
    void KeepItems(bool keep) { _keepsItems = keep; }
    const std::vector<DrawnItem>& Items() const { return _items; }

    /// While it rests, frames draw nothing. Drawing takes most of a frame's time, and tests look at few frames.
    void Rest(bool isResting) { _isResting = isResting; }
    bool IsResting() const { return _isResting; }
    /// What is on the screen now.
    PixelImage ReadScreen() const;

private:
    class Chip;
    static constexpr int MostPictures = 8;

    /// Triangles of one draw call.
    struct Batch {
        Shader* Program;
        const Material* Look;
        const ShaderValues* Values;
        ClipArea Clip;
        /// A batch without a shader uses several textures, which the vertices select.
        std::array<Texture*, MostPictures> Pictures;
        int PictureCount;
        /// For shaders that place the vertices themselves.
        Matrix4 Placement;
        Color Fade;
        uint32_t FirstIndex;
        uint32_t IndexCount;
    };
    struct FullVertex {
        Vertex Corner;
        VertexData Data;
    };

    void DrawPlain(const DrawItem& item, const ClipArea& clip);
    void DrawWithShader(const DrawItem& item, const ClipArea& clip, Shader& shader);
    /// The value for a uniform: the item's own one or the material's. Values that the vertices carry are not looked up
    /// here.
    static const ShaderValues::Value* FindValue(const Material& look, const ShaderValues* own, int property);
    static VertexData CarriedData(const Shader& shader, const DrawItem& item);
    Batch& StartBatch(const DrawItem& item, const ClipArea& clip, Shader* shader);
    /// Adds the item's textures to the batch, which may hold that many; false when they don't fit.
    bool PlacePictures(Batch& batch, const DrawItem& item, int mostPictures);
    void KeepItem(const DrawItem& item, const Rect& area);

    World& _world;
    Vector2 _targetSize;
    std::vector<Batch> _batches;
    /// Maps the current item's textures to those of the batch.
    std::vector<int> _places;
    std::vector<Vertex> _plainVertices;
    std::vector<uint32_t> _plainIndexes;
    std::vector<FullVertex> _fullVertices;
    std::vector<uint32_t> _fullIndexes;
    int _drawCallCount = 0;
    bool _isResting = false;
    bool _keepsItems = false;
    std::vector<DrawnItem> _items;
    std::unique_ptr<Chip> _chip;
};

} // namespace Engine
