// Brightens what lies below, the less the brighter that is.

#ifdef FRAGMENT
vec4 Paint() { return vec4(Picture().rgb, 0.0); }
#endif
