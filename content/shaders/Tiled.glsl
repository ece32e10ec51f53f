// Repeats a picture, which has a texture of its own. A negative number mirrors it.
#pragma default _RepeatX 1
uniform float _RepeatX;
#pragma default _RepeatY 1
uniform float _RepeatY;

#ifdef FRAGMENT
vec4 Paint() { return PictureAt(fract(Uv * vec2(_RepeatX, _RepeatY))) * Tint; }
#endif
