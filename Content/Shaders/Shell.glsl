#include "Shaders/Common.glsl"
#include "Shaders/Skin.glsl"

VARYING float facing;
VARYING float height;

#ifdef VERTEX
uniform float swell; // metres along the normals

void main() {
    vec3 world, outwards;
    Skin(world, outwards);
    vec4 seen = viewMatrix * vec4(world + outwards * swell, 1);
    facing = abs(dot(mat3(viewMatrix) * outwards, normalize(seen.xyz)));
    height = world.y;
    gl_Position = projectionMatrix * seen;
}
#else
uniform vec4 paint, flash, dissolve;

void main() {
    float rim = 0.14 + smoothstep(0.75, 0.2, facing) * 0.8 + step(0.85, fract(height * 7)) * 0.12;
#ifdef SOLID
    rim = min(rim, 1);
    result = vec4(mix(paint.rgb * 0.35, paint.rgb + 0.3, rim * rim), 1) * mix(paint.a, 0.9, rim);
#else
    float amount = (rim + flash.a * 0.6) * paint.a * (1 - dissolve.a);
    result = vec4(mix(paint.rgb, vec3(1), flash.a * 0.5) * amount, amount * 0.35);
#endif
}
#endif
