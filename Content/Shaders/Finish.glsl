#include "Shaders/Screen.glsl"

#ifdef FRAGMENT
uniform sampler2D picture, bloom;
uniform vec2 stride;
uniform vec4 grading; // a colour filter, and the saturation

vec3 Pixel(int x, int y) {
    return texelFetch(picture, clamp(ivec2(place * textureSize(picture, 0)) + ivec2(x, y), ivec2(0), textureSize(picture, 0) - 1), 0).rgb;
}

// Blurs along edges only.
vec3 Smoothed() {
    const vec3 luma = vec3(0.3, 0.5, 0.2);
    vec3 west = Pixel(-1, 0), east = Pixel(1, 0), south = Pixel(0, -1), north = Pixel(0, 1);
    vec2 along = abs(vec2(dot(south - north, luma), dot(east - west, luma)));
    along *= 0.29 / max(along.x + along.y, 0.08);
    return Pixel(0, 0) * (1 - 2 * (along.x + along.y)) + (west + east) * along.x + (south + north) * along.y;
}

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
    vec3 c = Smoothed();
#ifdef BLOOM
    c = min(c + textureLod(bloom, place, 0).rgb * 0.5, 1);
    c = mix(c, c * c * (3 - 2 * c), 0.25);
#endif
    c = mix(vec3(dot(c, vec3(0.3, 0.5, 0.2))), c, grading.a) * grading.rgb;
    c *= 1.06 - dot(place - 0.5, place - 0.5) * 0.8;
#endif
    result = vec4(c, 1);
}
#endif
