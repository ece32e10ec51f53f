#pragma once

namespace Engine {

/// Precedes both stages of every program, after the version, the indexes of the glyphs' textures and the number of clip
/// shapes.
inline constexpr auto SharedPrelude = R"(
precision highp float;
precision highp int;

// Declares a value that Place sets and Paint reads.
#ifdef VERTEX
#define SHARED out
#else
#define SHARED in
#endif

// The vertex's colour, multiplied by the renderer's.
SHARED vec4 Tint;
// The place on the texture.
SHARED vec2 Uv;
// For distance-field textures, the distance at which the shape ends.
SHARED float Edge;

#ifdef FRAGMENT

out vec4 Result;

// The clip shapes, three vectors each: the middle and the distances from there to both pairs of edges, in pixels; the
// directions of these distances; the radius of the corners.
#if CLIP_SHAPES > 0
uniform vec4 ClipShapes[CLIP_SHAPES * 3];
#endif

// The fraction of the pixel that lies inside all clip shapes.
float Clip()
{
    float inside = 1.0;
#if CLIP_SHAPES > 0
    for (int i = 0; i < CLIP_SHAPES * 3; i += 3) {
        vec4 place = ClipShapes[i], ways = ClipShapes[i + 1];
        float radius = ClipShapes[i + 2].x;
        vec2 way = gl_FragCoord.xy - place.xy;
        vec2 away = abs(vec2(dot(way, ways.xy), dot(way, ways.zw))) - place.zw + radius;
        float outside = length(max(away, 0.0)) + min(max(away.x, away.y), 0.0) - radius;
        inside = min(inside, clamp(0.5 - outside, 0.0, 1.0));
    }
#endif
    return inside;
}

// The fraction of the pixel that a distance-field shape covers.
float Cover(float distance, vec2 uv)
{
    vec2 texels = uv * DISTANCE_SIZE;
    float texelsPerPixel = length(vec2(length(dFdx(texels)), length(dFdy(texels)))) * 0.7071;
    return clamp((distance - Edge) * DISTANCE_RANGE / texelsPerPixel + 0.5, 0.0, 1.0);
}

#endif
)";

/// The program for everything without a custom shader: pictures and texts from several textures in one draw call.
inline constexpr auto PlainSource = R"(
#ifdef VERTEX

layout(location = 0) in vec3 Position;
layout(location = 1) in vec4 Color;
layout(location = 2) in vec2 Uv0;
layout(location = 3) in float Edge0;
layout(location = 4) in int Picture0;

uniform vec2 Pixels;
flat out int Picture;

void main()
{
    Tint = vec4(Color.rgb * Color.a, Color.a);
    Uv = Uv0;
    Edge = Edge0;
    Picture = Picture0;
    gl_Position = vec4(Position.xy / Pixels * 2.0 - 1.0, 0.0, 1.0);
}

#else

flat in int Picture;
uniform sampler2D Pictures[8];

vec4 PictureColor()
{
    // A little sharper than the default mip level.
    const float bias = -0.5;
#ifndef ONE_PICTURE
    switch (Picture) {
    case 0: return texture(Pictures[0], Uv, bias);
    case 1: return texture(Pictures[1], Uv, bias);
    case 2: return texture(Pictures[2], Uv, bias);
    case 3: return texture(Pictures[3], Uv, bias);
    case 4: return texture(Pictures[4], Uv, bias);
    case 5: return texture(Pictures[5], Uv, bias);
    case 6: return texture(Pictures[6], Uv, bias);
    case 7: return texture(Pictures[7], Uv, bias);
    }
#endif
    return texture(Pictures[0], Uv, bias);
}

void main()
{
    vec4 color = PictureColor();
    float cover = Cover(color.r, Uv);
    Result = (Edge > 0.0 ? vec4(cover) : color) * Tint * Clip();
}

#endif
)";

/// Precedes the source of every shader file. A file defines Paint, and Place if it moves vertices itself:
///
///     #pragma default _Width 0.5
///     uniform float _Width;
///
///     #ifdef FRAGMENT
///     vec4 Paint() { return Picture() * smoothstep(0.0, _Width, Uv.x); }
///     #endif
///
/// Each renderer can override values. Uniforms that are plain numbers or vectors, each on a line of its own, are passed
/// with the vertices unless the file has a Place; items that differ only in them share a draw call.
///
/// Colours are premultiplied by their alpha, so a colour with alpha 0 brightens what lies below. A material can set the
/// blend factor of the background by "_BlendFactorDst": 1 keeps all of it, 6 less where the colour is bright, 10 (the
/// default) less where the colour covers it.
inline constexpr auto ShaderPrelude = R"(
// The material's texture if it has one, else the renderer's.
uniform sampler2D _MainTex;
// Its scale and offset.
#pragma default _MainTexPlace 1 1 0 0
uniform vec4 _MainTexPlace;

#ifdef VERTEX

layout(location = 0) in vec3 Position;
layout(location = 1) in vec4 Color;
layout(location = 2) in vec2 Uv0;
layout(location = 3) in float Edge0;
layout(location = 4) in vec2 Uv1;
layout(location = 5) in vec2 Uv2;
layout(location = 6) in vec2 Uv3;
layout(location = 7) in vec3 Normal;
layout(location = 8) in vec4 Tangent;

uniform mat4 Placement;
uniform vec4 Fade;

// The vertex's position in the object's space.
vec3 Place();

void main()
{
    vec4 color = Color * Fade;
    Tint = vec4(color.rgb * color.a, color.a);
    Uv = Uv0 * _MainTexPlace.xy + _MainTexPlace.zw;
    Edge = Edge0;
    gl_Position = Placement * vec4(Place(), 1.0);
}

#else

// The texture's colour at that place.
vec4 PictureAt(vec2 uv)
{
    vec4 color = texture(_MainTex, uv, -0.5);
    float cover = Cover(color.r, uv);
    return Edge > 0.0 ? vec4(cover) : color;
}

// The texture in the renderer's colour, as it looks without a shader.
vec4 Picture() { return PictureAt(Uv) * Tint; }

vec4 Paint();

void main() { Result = Paint() * Clip(); }

#endif
)";

} // namespace Engine
