#include "Shaders/Screen.glsl"

#ifdef FRAGMENT
uniform vec4 horizon, zenith;

void main() {
    vec4 seen = inverse(projectionMatrix) * vec4(place * 2 - 1, 1, 1);
    result = mix(horizon, zenith, max(normalize(transpose(mat3(viewMatrix)) * seen.xyz).y, 0));
}
#endif
