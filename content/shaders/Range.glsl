// How far something reaches: a disc, a square or a part of a disc, with a bright edge. It fills its sprite.

uniform float _Square;
uniform float _Directional;
// Radians, counter-clockwise from the right.
uniform float _AngleA;
uniform float _AngleB;
// How far it reaches, in units of the world.
#pragma default _Scale 1
uniform float _Scale;

#ifdef FRAGMENT
vec4 Paint()
{
    const float EdgeWidth = 0.22, Turn = 6.2831853;
    vec2 place = Uv * 2.0 - 1.0;
    float way = mix(length(place), max(abs(place.x), abs(place.y)), _Square);
    float soft = fwidth(way);
    float cover = 1.0 - smoothstep(1.0 - soft, 1.0, way);
    if (_Directional > 0.5)
        cover *= step(mod(atan(place.y, place.x) - _AngleA, Turn), _AngleB - _AngleA);
    float inner = 1.0 - EdgeWidth / max(_Scale, EdgeWidth);
    return Tint * cover * mix(0.35, 1.0, smoothstep(inner - soft, inner, way));
}
#endif
