#include "Shaders/Screen.glsl"

#ifdef FRAGMENT
uniform sampler2D picture, bloom;
uniform vec2 stride;
uniform vec4 grading; // a colour filter, and the saturation

void main() {
#if defined BRIGHT
    vec3 c = vec3(0);
    for (int i = 0; i < 4; i++) c += textureLod(picture, place + stride * (vec2(i & 1, i >> 1) * 2 - 1), 0).rgb / 4;
    c = max(c - 0.72, 0) * 2;
#elif defined COPY
    vec3 c = textureLod(picture, place, 0).rgb;
#elif defined BLUR
    vec3 c = Blurred(picture, stride).rgb;
#else
    vec3 c = Smoothed(picture);
#ifdef BLOOM
    // What is too bright keeps its hue: cut off at full red, brass would turn lemon yellow.
    c += textureLod(bloom, place, 0).rgb * 0.5;
    c = mix(min(c, 1), c / max(max(c.r, max(c.g, c.b)), 1), 0.6);
    c = mix(c, c * c * (3 - 2 * c), 0.25);
#endif
    c = mix(vec3(dot(c, vec3(0.3, 0.5, 0.2))), c, grading.a) * grading.rgb;
    c *= 1.06 - dot(place - 0.5, place - 0.5) * 0.8;
#endif
    result = vec4(c, 1);
}
#endif
