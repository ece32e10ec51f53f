// Rewards on their way to a counter: a breath back, then off on an arc, getting smaller. Each corner knows where its
// particle starts, when (as a part of its life), how far it lies from its middle, and how wide the arc is.

// Lives that have passed since the first one set out.
uniform float _SimulationTime;
uniform vec4 _FinalPosition;
#pragma default _StartScale 1
uniform float _StartScale;
#pragma default _FinalScale 1
uniform float _FinalScale;

#ifdef VERTEX
vec3 Place()
{
    const float Half = 3.14159265, Breath = 70.0, Turn = 0.0035;
    float life = _SimulationTime - Position.z;
    if (life <= 0.0 || life >= 1.0)
        return vec3(0.0);
    float way = life * life * (0.6 + 0.4 * life);
    vec2 whole = _FinalPosition.xy - Position.xy;
    vec2 ahead = normalize(whole + vec2(0.0, 0.001));
    float aside = Tangent.w * sin(Half * min(1.15 * life, 1.0));
    vec2 middle = Position.xy + whole * way + vec2(ahead.y, -ahead.x) * aside
        - ahead * Breath * sin(Half * min(2.0 * life, 1.0));
    float size = min(7.0 * life, 1.0) * mix(_StartScale, _FinalScale, way);
    float turn = aside * Turn;
    vec2 corner = mat2(cos(turn), -sin(turn), sin(turn), cos(turn)) * Uv1 * size;
    return vec3(middle + corner, 0.0);
}
#else
vec4 Paint() { return Picture(); }
#endif
