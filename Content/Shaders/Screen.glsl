// The vertex stage of every full-screen pass.
#include "Shaders/Common.glsl"

VARYING vec2 place;

#ifdef VERTEX
void main() {
    place = uv;
    gl_Position = vec4(position, 1);
}
#else
// A Gaussian blur along one axis.
vec4 Blurred(sampler2D source, vec2 stride) {
    return textureLod(source, place, 0) * 0.3 +
           (textureLod(source, place + stride * 1.4, 0) + textureLod(source, place - stride * 1.4, 0)) * 0.25 +
           (textureLod(source, place + stride * 3.3, 0) + textureLod(source, place - stride * 3.3, 0)) * 0.1;
}

vec3 Pixel(sampler2D source, int x, int y) {
    return texelFetch(source, clamp(ivec2(place * textureSize(source, 0)) + ivec2(x, y), ivec2(0), textureSize(source, 0) - 1), 0).rgb;
}

// Blurs along edges only.
vec3 Smoothed(sampler2D source) {
    const vec3 luma = vec3(0.3, 0.5, 0.2);
    vec3 west = Pixel(source, -1, 0), east = Pixel(source, 1, 0), south = Pixel(source, 0, -1), north = Pixel(source, 0, 1);
    vec2 along = abs(vec2(dot(south - north, luma), dot(east - west, luma)));
    along *= 0.29 / max(along.x + along.y, 0.08);
    return Pixel(source, 0, 0) * (1 - 2 * (along.x + along.y)) + (west + east) * along.x + (south + north) * along.y;
}
#endif
