// Particles that fly out of one place, get slower and fade, and shine in the colours of a gradient. Each corner knows
// where its particle starts and when, in which direction and how far it flies, and how far it lies from its middle.
#pragma default _Color1 0 0 0 0
#pragma default _Color2 0.33 0.33 0.33 1
#pragma default _Color3 0.67 0.67 0.67 1
#pragma default _Color4 1 1 1 1
#pragma default _Points 0 0.33 0.67 1
uniform vec4 _Color1;
uniform vec4 _Color2;
uniform vec4 _Color3;
uniform vec4 _Color4;
uniform vec4 _Points;

// From the burst to the end, 0 to 1.
uniform float _SimulationTime;
// How far they fly, when they begin to slow down, what remains of their speed then, and when they begin to fade.
uniform vec4 _Travel;
#pragma default _InitialFinalScale 1 1 1 1
uniform vec4 _InitialFinalScale;
// How far they sway at first and in the end, and how fast.
uniform vec4 _WiggleParameters;
SHARED float Fading;

#ifdef VERTEX
vec3 Place()
{
    float life = _SimulationTime - Position.z, slowed = max(life - _Travel.y, 0.0);
    Fading = 1.0 - smoothstep(_Travel.w, 1.0, life);
    if (life < 0.0 || life > 1.0)
        return vec3(0.0);
    float way = life - slowed * slowed * (1.0 - _Travel.z) / max(2.0 * (1.0 - _Travel.y), 0.001);
    float sway = mix(_WiggleParameters.x, _WiggleParameters.y, life) * sin(6.2831853 * _WiggleParameters.z * life);
    vec2 middle = Position.xy + Uv1 * _Travel.x * Normal.z * way + vec2(Uv1.y, -Uv1.x) * sway;
    return vec3(middle + Normal.xy * mix(_InitialFinalScale.xy, _InitialFinalScale.zw, life), 0.0);
}
#else
float Way(float from, float to, float shade) { return clamp((shade - from) / max(to - from, 0.001), 0.0, 1.0); }

vec4 Paint()
{
    vec4 picture = Picture();
    float shade = picture.a > 0.0 ? max(picture.r, max(picture.g, picture.b)) / picture.a : 0.0;
    vec4 color = mix(_Color1, _Color2, Way(_Points.x, _Points.y, shade));
    color = mix(color, _Color3, Way(_Points.y, _Points.z, shade));
    color = mix(color, _Color4, Way(_Points.z, _Points.w, shade));
    return vec4(color.rgb * color.a * picture.a * Fading, 0.0);
}
#endif
