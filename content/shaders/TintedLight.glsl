// A glow of one colour, which shows before bright things, too.
#pragma default _Color 1 1 1 1
uniform vec4 _Color;

#ifdef FRAGMENT
vec4 Paint() { return Picture() * vec4(_Color.rgb, 1.0); }
#endif
