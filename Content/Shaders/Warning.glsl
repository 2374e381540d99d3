#include "Shaders/Common.glsl"

VARYING vec2 place;
#ifdef WALL
VARYING float raised; // from 0 to 1, for an eye within the zone
#endif

#ifdef VERTEX
void main() {
    place = uv;
    vec3 world = (objectMatrix * vec4(position, 1)).xyz;
#ifdef WALL
    // A player within the zone would look over its low wall, so the wall rises into his view.
    vec2 eye = inverse(viewMatrix)[3].xz, center = objectMatrix[3].xz;
    raised = clamp((distance(world.xz, center) - distance(eye, center)) * 4, 0, 1);
    world.y += uv.y * raised * max(inverse(viewMatrix)[3].y - world.y - 0.2 * distance(world.xz, eye), 0);
#endif
    gl_Position = viewProjectionMatrix * vec4(world, 1);
}
#else
uniform vec4 paint;
uniform float _Alpha, progress; // the fill reaches the outline when the blow lands

void main() {
#if defined(WALL)
    float amount = (1 - place.y) * mix(1 - place.y, 1, raised) * 0.7 + step(0.96, place.y) * raised * 0.8;
#else
#if defined(DISC)
    float outwards = length(place * 2 - 1);
#else
    float outwards = place.y;
#endif
    float amount = 0.16 + step(outwards, progress) * 0.24 + step(0.95, outwards) * 0.6 + step(abs(outwards - progress), 0.012) * 0.4;
#endif
    amount = min(amount, 1) * min(_Alpha * 4, 1); // it fades only when the blow is about to land
    result = vec4(paint.rgb * amount, amount * 0.7);
}
#endif
