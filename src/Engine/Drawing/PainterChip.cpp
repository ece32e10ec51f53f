/*
 * Makes the OpenGL calls for a painter: it prepares buffers, compiles the plain programs when
 * first needed and draws the batches. Begin binds the target, keeps its size for mapping pixels,
 * and runs Prepare when the context isn't the one its objects belong to. Draw relies on that: it
 * uploads both vertex lists whole and then goes through the batches in order. Without a context,
 * Begin, Draw and Read return before they call OpenGL.
 */
#include "PainterChip.h"

#include "GpuContext.h"
#include "GpuProgram.h"
#include "ShaderPrelude.h"

#include <GLES3/gl3.h>
#include <cstddef>

namespace Engine {

namespace {

/// The blend factors by their numbers in materials.
GLenum BlendFactorOf(int number)
{
    // Any other number gives the usual blending of colours that are already multiplied by their
    // alpha.
    return number == 1 ? GL_ONE : number == 6 ? GL_ONE_MINUS_SRC_COLOR : GL_ONE_MINUS_SRC_ALPHA;
}

// Acts on the vertex array and the array buffer bound at the time, so both must be bound first.
// The offset is in bytes, passed as a pointer because OpenGL's signature asks for one.
void SetAttribute(unsigned location, int count, size_t stride, size_t offset)
{
    glEnableVertexAttribArray(location);
    glVertexAttribPointer(location, count, GL_FLOAT, GL_FALSE, GLsizei(stride), reinterpret_cast<const void*>(offset));
}

/// Maps pixels to OpenGL's -1 to 1, and depth to 0.
Matrix4 ToChip(Vector2 pixels)
{
    Matrix4 matrix;
    // On a target 800 pixels wide, x = 0 becomes -1, 400 becomes 0 and 800 becomes 1. Y isn't
    // flipped, so pixel row 0 is the lowest.
    matrix.Columns[0].X = 2 / pixels.X;
    matrix.Columns[1].Y = 2 / pixels.Y;
    matrix.Columns[2].Z = 0;
    matrix.Columns[3] = {-1, -1, 0, 1};
    return matrix;
}

const int PlacementId = PropertyId("Placement");
const int FadeId = PropertyId("Fade");
const int ClipShapesId = PropertyId("ClipShapes");
const int PictureId = PropertyId("_MainTex");
const int BlendId = PropertyId("_BlendFactorDst");

/// Each shape is three vectors.
void SetClipShapes(int location, const ClipArea& clip)
{
    // The upload reads the shapes as one row of vectors starting at Middle, so a shape must have
    // exactly this size: two shapes make six vectors.
    static_assert(sizeof(ClipShape) == 3 * sizeof(Vector4));
    if (const auto shapes = clip.Shapes(); !shapes.empty())
        glUniform4fv(location, GLsizei(shapes.size() * 3), &shapes[0].Middle.X);
}

} // namespace

Painter::Chip::~Chip()
{
    // The names mean something only in the context that made them. In another one they could
    // belong to foreign objects, and deleting them would destroy those.
    if (!_context || _context != GpuContext::Current())
        return;
    for (const Buffer& buffer : {_plain, _full}) {
        glDeleteVertexArrays(1, &buffer.Array);
        glDeleteBuffers(1, &buffer.Vertices);
        glDeleteBuffers(1, &buffer.Indexes);
    }
    for (const auto* programs : {&_onePicture, &_manyPictures}) {
        // Variants that were never compiled have the name 0, which OpenGL ignores.
        for (const PlainProgram& program : *programs)
            glDeleteProgram(program.Name);
    }
}

void Painter::Chip::Begin(RenderTexture* target, Vector2 size, std::optional<Color> background)
{
    _size = size;
    if (!GpuContext::Current())
        return;
    if (_context != GpuContext::Current())
        Prepare();
    if (target)
        target->BeginDrawing();
    else
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, int(size.X), int(size.Y));
    if (background) {
        const float alpha = background->A;
        // Blending expects colours multiplied by their alpha, so half-transparent red clears to
        // (0.5, 0, 0, 0.5).
        glClearColor(background->R * alpha, background->G * alpha, background->B * alpha, alpha);
        glClear(GL_COLOR_BUFFER_BIT);
    }
}

void Painter::Chip::Prepare()
{
    _context = GpuContext::Current();
    const std::string_view chip = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    // These two are Mesa's software renderers. For them DrawPlain starts a new batch rather than
    // add a picture to the last one, which keeps batches of one picture on the simpler program.
    _sharesPictures
        = chip.find("llvmpipe") == std::string_view::npos && chip.find("softpipe") == std::string_view::npos;
    // The old names are dropped without deleting them, as their programs went with the old
    // context.
    _onePicture = _manyPictures = {};
    _plain = MakeBuffer(sizeof(Vertex));
    glEnableVertexAttribArray(4);
    // MakeBuffer leaves its array bound, so this attribute still belongs to _plain. The index
    // needs the integer variant, since the other one would hand the shader a float.
    glVertexAttribIPointer(4, 1, GL_INT, sizeof(Vertex), reinterpret_cast<const void*>(offsetof(Vertex, Picture)));
    _full = MakeBuffer(sizeof(FullVertex));
    constexpr size_t data = offsetof(FullVertex, Data), size = sizeof(FullVertex);
    // Location 4 is Uv1 here but the picture index in _plain; each vertex array keeps its own
    // layout.
    SetAttribute(4, 2, size, data + offsetof(VertexData, Uv1));
    SetAttribute(5, 2, size, data + offsetof(VertexData, Uv2));
    SetAttribute(6, 2, size, data + offsetof(VertexData, Uv3));
    SetAttribute(7, 3, size, data + offsetof(VertexData, Normal));
    SetAttribute(8, 4, size, data + offsetof(VertexData, Tangent));
    // Order alone decides what covers what, so depth isn't tested. Without culling, shapes
    // mirrored by a negative scale stay visible.
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
}

// Sets up the attributes that both layouts share. The offsets of Vertex also fit FullVertex,
// because Corner is its first member.
Painter::Chip::Buffer Painter::Chip::MakeBuffer(size_t vertexSize)
{
    Buffer buffer;
    glGenVertexArrays(1, &buffer.Array);
    glBindVertexArray(buffer.Array);
    glGenBuffers(1, &buffer.Vertices);
    glBindBuffer(GL_ARRAY_BUFFER, buffer.Vertices);
    glGenBuffers(1, &buffer.Indexes);
    // The vertex array remembers its index buffer, so binding the array is enough for later draws.
    // The array buffer's binding isn't remembered, which is why Fill binds it again.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffer.Indexes);
    SetAttribute(0, 3, vertexSize, offsetof(Vertex, Position));
    glEnableVertexAttribArray(1);
    // The packed colour is read as four bytes, and normalising turns 255 into 1.
    glVertexAttribPointer(
        1, 4, GL_UNSIGNED_BYTE, GL_TRUE, GLsizei(vertexSize), reinterpret_cast<const void*>(offsetof(Vertex, Color)));
    SetAttribute(2, 2, vertexSize, offsetof(Vertex, Uv));
    SetAttribute(3, 1, vertexSize, offsetof(Vertex, Edge));
    return buffer;
}

const Painter::Chip::PlainProgram& Painter::Chip::PlainProgramFor(const Batch& batch)
{
    const bool hasOnePicture = batch.PictureCount == 1;
    const size_t shapes = batch.Clip.Shapes().size();
    // The number of clip shapes is compiled into the program, so each number has its own variant,
    // in one table for a single picture and in another for several.
    PlainProgram& program = (hasOnePicture ? _onePicture : _manyPictures)[shapes];
    if (program.Name)
        return program;
    const unsigned name
        = CompileProgram((hasOnePicture ? "#define ONE_PICTURE\n" : "") + std::string(PlainSource), "plain", shapes);
    glUseProgram(name);
    // Sampler i reads unit i, the unit to which DrawPlain binds picture i. A program keeps its
    // uniforms, so once is enough, but it must be in use. The list must match MostPictures.
    const int units[MostPictures] = {0, 1, 2, 3, 4, 5, 6, 7};
    glUniform1iv(glGetUniformLocation(name, "Pictures"), MostPictures, units);
    return program = {name, glGetUniformLocation(name, "Pixels"), glGetUniformLocation(name, "ClipShapes")};
}

template <typename Vertex>
void Painter::Chip::Fill(
    const Buffer& buffer, const std::vector<Vertex>& vertices, const std::vector<uint32_t>& indexes)
{
    glBindVertexArray(buffer.Array);
    glBindBuffer(GL_ARRAY_BUFFER, buffer.Vertices);
    // Replacing the whole storage lets the driver supply fresh memory instead of waiting for draws
    // that still read the old one.
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Vertex)), vertices.data(), GL_STREAM_DRAW);
    glBufferData(
        GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indexes.size() * sizeof(uint32_t)), indexes.data(), GL_STREAM_DRAW);
}

void Painter::Chip::Draw(const Painter& painter)
{
    if (!GpuContext::Current())
        return;
    // Both uploads come before the first draw, since the batches refer to positions in the
    // complete lists.
    Fill(_plain, painter._plainVertices, painter._plainIndexes);
    Fill(_full, painter._fullVertices, painter._fullIndexes);
    for (const Batch& batch : painter._batches) {
        if (batch.Program)
            DrawWithShader(batch);
        else
            DrawPlain(batch);
    }
}

void Painter::Chip::DrawPlain(const Batch& batch)
{
    for (int i = 0; i < batch.PictureCount; ++i) {
        Texture* picture = batch.Pictures[size_t(i)];
        (picture ? *picture : _white).Bind(i);
    }
    const PlainProgram& program = PlainProgramFor(batch);
    glUseProgram(program.Name);
    glUniform2f(program.Pixels, _size.X, _size.Y);
    SetClipShapes(program.ClipShapes, batch.Clip);
    // Set for each batch, because a batch with a shader may have left another factor.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glBindVertexArray(_plain.Array);
    // OpenGL wants the start in bytes: a first index of 6 is an offset of 24.
    glDrawElements(GL_TRIANGLES, GLsizei(batch.IndexCount), GL_UNSIGNED_INT,
        reinterpret_cast<const void*>(batch.FirstIndex * sizeof(uint32_t)));
}

void Painter::Chip::DrawWithShader(const Batch& batch)
{
    // The uniforms set below go to the program in use, so this call must come first. Null skips
    // the batch.
    const std::vector<Shader::Uniform>* uniforms = batch.Program->Use(batch.Clip.Shapes().size());
    if (!uniforms)
        return;
    const auto find = [&](int property) { return FindValue(*batch.Look, batch.Values, property); };
    int unit = 0;
    for (const Shader::Uniform& uniform : *uniforms) {
        const ShaderValues::Value* value = find(uniform.Property);
        if (uniform.Type == GL_SAMPLER_2D) {
            Texture* picture = value ? value->Picture.Get() : nullptr;
            // The item's own picture serves only when neither its values nor the material give a
            // "_MainTex".
            if (!picture && uniform.Property == PictureId)
                picture = batch.Pictures[0];
            (picture ? *picture : _white).Bind(unit);
            // Each sampler takes the next unit, in the order of the uniforms, and null pictures
            // become white.
            glUniform1i(uniform.Location, unit++);
        } else if (!SetOwnUniform(uniform, batch)) {
            // The default fills only the first vector; further elements of an array are zero.
            SetUniform(uniform, value ? value->Vectors : std::array<Vector4, 4> {uniform.Default});
        }
    }
    const ShaderValues::Value* blend = find(BlendId);
    // The factor is looked up by name even if the shader has no such uniform.
    glBlendFunc(GL_ONE, blend ? BlendFactorOf(int(blend->Vectors[0].X)) : GL_ONE_MINUS_SRC_ALPHA);
    glBindVertexArray(_full.Array);
    glDrawElements(GL_TRIANGLES, GLsizei(batch.IndexCount), GL_UNSIGNED_INT,
        reinterpret_cast<const void*>(batch.FirstIndex * sizeof(uint32_t)));
}

// False means that the uniform is an ordinary one, to be set from the material. The three names
// handled here are never read from materials.
bool Painter::Chip::SetOwnUniform(const Shader::Uniform& uniform, const Batch& batch) const
{
    if (uniform.Property == PlacementId) {
        // Read from the right: first from the object to pixels, then from pixels to OpenGL's
        // range.
        const Matrix4 matrix = ToChip(_size) * batch.Placement;
        glUniformMatrix4fv(uniform.Location, 1, GL_FALSE, matrix.Data());
    } else if (uniform.Property == FadeId) {
        glUniform4f(uniform.Location, batch.Fade.R, batch.Fade.G, batch.Fade.B, batch.Fade.A);
    } else if (uniform.Property == ClipShapesId) {
        SetClipShapes(uniform.Location, batch.Clip);
    } else {
        return false;
    }
    return true;
}

PixelImage Painter::Chip::Read(Vector2 size) const
{
    // Without a context the caller still gets an image of the full size, with all bytes zero.
    PixelImage image {int(size.X), int(size.Y), std::vector<uint8_t>(size_t(size.X) * size_t(size.Y) * 4)};
    if (!GpuContext::Current())
        return image;
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    // OpenGL begins with the lowest row.
    const size_t row = size_t(image.Width) * 4;
    // Reading single rows turns the image over: with a height of 3, y = 0 reads row 2 and y = 2
    // reads row 0.
    for (int y = 0; y < image.Height; ++y)
        glReadPixels(0, image.Height - 1 - y, image.Width, 1, GL_RGBA, GL_UNSIGNED_BYTE, &image.Bytes[size_t(y) * row]);
    return image;
}

} // namespace Engine
