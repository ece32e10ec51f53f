// Darkens everything but some places, which have a bright rim. Dashes lead from the first one to the second.

// Each hole by its middle and half its size, in units from the middle of the picture; a size of 0 is none.
uniform vec4 _PointInfo[4];
uniform float _Radius;
uniform float _Width;
uniform float _Height;
uniform vec4 _Rim;
uniform vec4 _Trail;

#ifdef FRAGMENT
float WayToHole(vec2 place, vec4 hole)
{
    if (hole.z <= 0.0)
        return 10000.0;
    float radius = min(_Radius, min(hole.z, hole.w));
    vec2 beyond = abs(place - hole.xy) - hole.zw + radius;
    return length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - radius;
}

float Trail(vec2 place)
{
    const float Gap = 24.0, Step = 60.0, Dash = 38.0, Thickness = 18.0;
    if (_PointInfo[0].z <= 0.0 || _PointInfo[1].z <= 0.0)
        return 0.0;
    vec2 way = _PointInfo[1].xy - _PointInfo[0].xy;
    float reach = length(way) - _PointInfo[0].z - _PointInfo[1].z - 2.0 * Gap;
    vec2 direction = normalize(way);
    vec2 walked = place - _PointInfo[0].xy;
    float along = dot(walked, direction) - _PointInfo[0].z - Gap;
    if (along < 0.0 || floor(along / Step) * Step + Dash > reach)
        return 0.0;
    float beyond = max(abs(mod(along, Step) - Dash / 2.0) - (Dash - Thickness) / 2.0, 0.0);
    float beside = dot(walked, vec2(direction.y, -direction.x));
    return 1.0 - smoothstep(-1.0, 1.0, length(vec2(beyond, beside)) - Thickness / 2.0);
}

vec4 Paint()
{
    vec2 place = (Uv - 0.5) * vec2(_Width, _Height);
    float way = min(WayToHole(place, _PointInfo[0]), WayToHole(place, _PointInfo[1]));
    float rim = (1.0 - smoothstep(4.0, 6.0, abs(way))) + 0.45 * exp(-max(way, 0.0) / 12.0) * step(0.0, way);
    vec4 shade = mix(Tint * smoothstep(-1.0, 1.0, way), vec4(_Rim.rgb, 1.0), min(rim, 1.0));
    return mix(shade, vec4(_Trail.rgb, 1.0), Trail(place));
}
#endif
