// Light of one colour: brightens what lies below.
#pragma default _Color 1 1 1 1
uniform vec4 _Color;

#ifdef FRAGMENT
vec4 Paint() { return vec4(Picture().rgb * _Color.rgb, 0.0); }
#endif
