#include "Shaders/Common.glsl"

VARYING vec2 place;

#ifdef VERTEX
void main() {
    place = uv;
    gl_Position = viewProjectionMatrix * objectMatrix * vec4(position, 1);
}
#else
uniform vec4 paint;
uniform float _Alpha, progress; // the fill reaches the outline when the blow lands

void main() {
#if defined(WALL)
    float amount = (1 - place.y) * (1 - place.y) * 0.7;
#else
#if defined(DISC)
    float outwards = length(place * 2 - 1);
#else
    float outwards = place.y;
#endif
    float amount = 0.16 + step(outwards, progress) * 0.24 + step(0.95, outwards) * 0.6 + step(abs(outwards - progress), 0.012) * 0.4;
#endif
    amount = min(amount, 1) * _Alpha;
    result = vec4(paint.rgb * amount, amount * 0.7);
}
#endif
