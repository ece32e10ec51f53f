// A monster that was hit turns white but for its rim, and a ghost is hard to see for a while.

// 1 for a ghost.
uniform float _Effect;
// From 0 for a solid monster to 1 for a ghost.
uniform float _EffectPhase;
uniform float _FlashPhase;

#ifdef FRAGMENT
vec4 Paint()
{
    vec4 color = Picture();
    float light = dot(color.rgb, vec3(0.299, 0.587, 0.114));
    vec4 ghost = vec4(vec3(0.7, 0.85, 1.0) * mix(color.a, light, 0.5), color.a) * 0.45;
    color = mix(color, ghost, step(0.5, _Effect) * _EffectPhase);
    float inside = smoothstep(0.12, 0.3, light);
    return vec4(mix(color.rgb, vec3(color.a), 0.75 * inside * _FlashPhase), color.a);
}
#endif
