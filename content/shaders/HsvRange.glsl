// Moves the colours of a picture along the rainbow, and makes them stronger and brighter or weaker and darker.
#pragma default _HSVAAdjust 0 0 0 1
uniform vec4 _HSVAAdjust;

#ifdef FRAGMENT
vec4 Paint()
{
    vec4 picture = Picture();
    // Around the axis of gray.
    const vec3 Gray = vec3(0.57735);
    float angle = _HSVAAdjust.x * 6.2831853;
    vec3 color = mix(Gray * dot(Gray, picture.rgb), picture.rgb, cos(angle)) + cross(Gray, picture.rgb) * sin(angle);
    float brightness = dot(color, vec3(0.299, 0.587, 0.114));
    color = mix(vec3(brightness), color, 1.0 + _HSVAAdjust.y) + _HSVAAdjust.z * picture.a;
    return vec4(clamp(color, 0.0, picture.a), picture.a) * _HSVAAdjust.w;
}
#endif
