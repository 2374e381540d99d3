// Baked scenery: its light is in the colours of its vertices, at half strength. Alpha is glow.
#include "Shaders/Common.glsl"
#include "Shaders/Lights.glsl"

VARYING vec4 paint; // colour and fog
#ifdef PATTERN
VARYING vec2 place;
#endif
#ifdef PIXEL_LIGHTS
VARYING vec3 world, facing;
VARYING float lit;
#endif

#ifdef VERTEX

void main() {
    vec3 seen = (viewMatrix * vec4(position, 1)).xyz;
    float fog = FogAt(seen) * (1 - 0.7 * color.a);
    paint = vec4(color.rgb * 2 * (1 - fog), fog);
#ifdef PIXEL_LIGHTS
    world = position;
    facing = normal;
    lit = 1 - color.a;
#else
    paint.rgb *= 1 + LightsAt(position, normal) * (1 - color.a);
#endif
#ifdef PATTERN
    place = uv;
#endif
    gl_Position = projectionMatrix * vec4(seen, 1);
}

#else

uniform sampler2D picture;

void main() {
    vec3 c = paint.rgb;
#ifdef PATTERN
    c *= texture(picture, place).rgb;
#endif
#ifdef PIXEL_LIGHTS
    c *= 1 + LightsAt(world, normalize(facing)) * lit;
#endif
    result = vec4(c + fogColor.rgb * paint.a, 1);
}

#endif
