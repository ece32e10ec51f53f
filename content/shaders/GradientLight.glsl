// Light in four colours: each shade of gray of the picture becomes the one that stands at its brightness.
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
// What keeps its light: 0 everything, 1 the shades around the spike, 2 those that are brighter. The edge is as soft as
// the fuzziness says.
uniform float _Mode;
uniform float _Spike;
uniform float _Fuzziness;

#ifdef FRAGMENT
float Way(float from, float to, float shade) { return clamp((shade - from) / max(to - from, 0.001), 0.0, 1.0); }

vec4 Paint()
{
    vec4 picture = Picture();
    float shade = picture.a > 0.0 ? max(picture.r, max(picture.g, picture.b)) / picture.a : 0.0;
    float soft = max(_Fuzziness, 0.01);
    if (_Mode > 1.5)
        shade *= smoothstep(_Spike - soft, _Spike + soft, shade);
    else if (_Mode > 0.5)
        shade = max(1.0 - abs(shade - _Spike) / soft, 0.0);
    vec4 color = mix(_Color1, _Color2, Way(_Points.x, _Points.y, shade));
    color = mix(color, _Color3, Way(_Points.y, _Points.z, shade));
    color = mix(color, _Color4, Way(_Points.z, _Points.w, shade));
    return vec4(color.rgb * color.a * picture.a, color.a * picture.a);
}
#endif
