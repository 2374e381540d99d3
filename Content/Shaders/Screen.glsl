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
#endif
