/*
 * Gives a texture a frame buffer so that it can be drawn to. The frame buffer is made on the first
 * BeginDrawing in a context and reused while that context stays current.
 */
#include "RenderTexture.h"

#include "Engine/Data/Describe.h"
#include "GpuContext.h"

#include <GLES3/gl3.h>

namespace Engine {

DESCRIBE_CLASS(RenderTexture) { }

RenderTexture::RenderTexture(int width, int height)
    : Texture(Format::Colors, std::clamp(width, 1, LargestSize), std::clamp(height, 1, LargestSize), 1)
{
}

RenderTexture::~RenderTexture()
{
    // A name from another context could belong to a different frame buffer in the current one.
    if (_frameBuffer && _frameBufferContext == GpuContext::Current())
        glDeleteFramebuffers(1, &_frameBuffer);
}

void RenderTexture::BeginDrawing()
{
    if (_frameBufferContext == GpuContext::Current()) {
        glBindFramebuffer(GL_FRAMEBUFFER, _frameBuffer);
        return;
    }
    Bind(0);
    glGenFramebuffers(1, &_frameBuffer);
    _frameBufferContext = GpuContext::Current();
    glBindFramebuffer(GL_FRAMEBUFFER, _frameBuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, GpuName(), 0);
}

} // namespace Engine
