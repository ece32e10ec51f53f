// From one colour in the middle to another at the edge.
uniform vec4 _Color1;
uniform vec4 _Color2;
#pragma default _Scale 1 1
uniform vec4 _Scale;

#ifdef FRAGMENT
vec4 Paint()
{
    float way = smoothstep(0.0, 1.0, length((Uv * 2.0 - 1.0) / max(_Scale.xy, 0.001)));
    vec4 color = mix(_Color1, _Color2, way);
    return vec4(color.rgb * color.a, color.a) * Tint;
}
#endif
