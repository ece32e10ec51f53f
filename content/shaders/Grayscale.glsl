// Takes the colour out of what nobody can use now.

#ifdef FRAGMENT
vec4 Paint()
{
    vec4 color = Picture();
    float brightness = dot(color.rgb, vec3(0.299, 0.587, 0.114));
    return vec4(mix(vec3(brightness), color.rgb, 0.12), color.a);
}
#endif
