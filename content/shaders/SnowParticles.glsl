// Flakes that fall and sway, each again and again. A corner knows where its flake starts, when (as a part of its life),
// how far it lies from its middle, and how wide the flake sways.

// Lives that have passed.
uniform float _SimulationTime;
uniform float _TravelDistance;
uniform float _HorizontalOffset;

#ifdef VERTEX
vec3 Place()
{
    float life = fract(_SimulationTime - Position.z);
    vec2 way = vec2(_HorizontalOffset * life + Tangent.w * sin(6.2831853 * life), -_TravelDistance * life);
    return vec3(Position.xy + way + Uv1, 0.0);
}
#else
vec4 Paint() { return Picture(); }
#endif
