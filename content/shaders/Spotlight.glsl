// Darkens everything but some places, which have a bright rim.

// Each hole: its middle, and half its size; nothing where that is 0. In units, from the middle of the picture.
uniform vec4 _PointInfo[4];
uniform float _Radius;
uniform float _Width;
uniform float _Height;
uniform vec4 _Rim;

#ifdef FRAGMENT
float WayToHole(vec2 place, vec4 hole)
{
    if (hole.z <= 0.0)
        return 10000.0;
    float radius = min(_Radius, min(hole.z, hole.w));
    vec2 beyond = abs(place - hole.xy) - hole.zw + radius;
    return length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - radius;
}

vec4 Paint()
{
    vec2 place = (Uv - 0.5) * vec2(_Width, _Height);
    float way = min(WayToHole(place, _PointInfo[0]), WayToHole(place, _PointInfo[1]));
    float rim = (1.0 - smoothstep(4.0, 6.0, abs(way))) + 0.45 * exp(-max(way, 0.0) / 12.0) * step(0.0, way);
    return mix(Tint * smoothstep(-1.0, 1.0, way), vec4(_Rim.rgb, 1.0), min(rim, 1.0));
}
#endif
