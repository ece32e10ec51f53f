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

/// One thing to be drawn: triangles and how they look.
struct DrawItem {
    const Mesh& Shape;
    /// From its own space to the pixels of the target; its depth plays no part.
    const Matrix4& ToPixels;
    /// By the numbers of the vertices. None is plain white.
    std::span<const Handle<Texture>> Pictures;
    Color Tint = Color::White;
    /// Null is the picture in its colours.
    const Material* Look = nullptr;
    /// Values of one's own, which stand above the material's.
    const ShaderValues* Values = nullptr;
    const ClipArea* Clip = nullptr;
    /// What is drawn here, for whoever reads the picture as data.
    const EngineObject* Source = nullptr;
    const Engine::Sprite* Sprite = nullptr;
};

/// An item as it was drawn.
struct DrawnItem {
    /// The id of the source, or 0.
    int SourceId;
    Handle<const Engine::Sprite> Sprite;
    Handle<const Material> Look;
    ShaderValues Values;
    /// In pixels, without what lies beyond the edges of masks and screen.
    Rect Area;
    /// Of the first vertex.
    Color Tint;
    int DrawCall;
};

/// Takes what is drawn in its order, later things over earlier ones, and hands it to the graphics chip in few draw
/// calls: neighbours that look alike are joined. Without a graphics context it does all but the last step, so a picture
/// can be read as data.
class Painter {
public:
    explicit Painter(World& world);
    ~Painter();

    /// Forgets what was counted and kept.
    void BeginFrame();
    /// Begins a picture. Null is the screen. Without a colour it is drawn over what is there.
    void Begin(RenderTexture* target, std::optional<Color> background);
    void Draw(const DrawItem& item);
    void End();

    /// In this frame.
    int DrawCallCount() const { return _drawCallCount; }

    /// Keeps what a frame draws as data, too.
    void KeepItems(bool keep) { _keepsItems = keep; }
    const std::vector<DrawnItem>& Items() const { return _items; }

    /// While it rests, frames draw nothing. That is what takes them longest, and tests look at few.
    void Rest(bool isResting) { _isResting = isResting; }
    bool IsResting() const { return _isResting; }
    /// What is on the screen now.
    PixelImage ReadScreen() const;

private:
    class Chip;
    static constexpr int MostPictures = 8;

    /// Triangles that share a draw call.
    struct Batch {
        Shader* Program;
        const Material* Look;
        const ShaderValues* Values;
        ClipArea Clip;
        /// A plain batch draws from several textures, which its vertices tell apart.
        std::array<Texture*, MostPictures> Pictures;
        int PictureCount;
        /// For shaders that place the vertices.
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
    /// What a shader gets, unless the vertices carry it: the item's own value or that of the material.
    static const ShaderValues::Value* FindValue(const Material& look, const ShaderValues* own, int property);
    static VertexData CarriedData(const Shader& shader, const DrawItem& item);
    Batch& StartBatch(const DrawItem& item, const ClipArea& clip, Shader* shader);
    /// Gives the pictures their places in the batch, which may then have so many; false when there is no room left.
    bool PlacePictures(Batch& batch, const DrawItem& item, int mostPictures);
    void KeepItem(const DrawItem& item, const Rect& area);

    World& _world;
    Vector2 _targetSize;
    std::vector<Batch> _batches;
    /// Where the pictures of the current item lie in the batch.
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
