#pragma once

#include "Painter.h"

namespace Engine {

/// The part of the painter that calls OpenGL. Without a context it does nothing.
class Painter::Chip {
public:
    ~Chip();

    void Begin(RenderTexture* target, Vector2 size, std::optional<Color> background);
    void Draw(const Painter& painter);
    PixelImage Read(Vector2 size) const;

    /// Whether draw calls with several textures are fast. A software renderer samples all of them for every pixel.
    bool SharesPictures() const { return _sharesPictures; }

private:
    /// Vertices and indexes on the chip, and how the vertices are read.
    struct Buffer {
        unsigned Array = 0;
        unsigned Vertices = 0;
        unsigned Indexes = 0;
    };

    /// The program for batches without a custom shader.
    struct PlainProgram {
        unsigned Name = 0;
        int Pixels = 0;
        int ClipShapes = 0;
    };

    void Prepare();
    /// The program for the batch's number of textures and clip shapes, compiled on first use.
    const PlainProgram& PlainProgramFor(const Batch& batch);
    static Buffer MakeBuffer(size_t vertexSize);
    template <typename Vertex>
    static void Fill(const Buffer& buffer, const std::vector<Vertex>& vertices, const std::vector<uint32_t>& indexes);

    void DrawPlain(const Batch& batch);
    void DrawWithShader(const Batch& batch);
    /// Sets a uniform that the engine provides, such as the placement; false for others.
    bool SetOwnUniform(const Shader::Uniform& uniform, const Batch& batch) const;

    int _context = 0;
    Vector2 _size;
    Texture _white {1, 1};
    bool _sharesPictures = true;
    std::array<PlainProgram, ClipArea::MostShapes + 1> _onePicture;
    std::array<PlainProgram, ClipArea::MostShapes + 1> _manyPictures;
    Buffer _plain;
    Buffer _full;
};

} // namespace Engine
