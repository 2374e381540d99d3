// Figures (SKINNED) and baked scenery under the lights of the studio pipeline.
#include "Shaders/Common.glsl"
#include "Shaders/Skin.glsl"

VARYING vec4 paint; // colour and glow
VARYING vec3 world, facing;
VARYING vec3 place; // in the pattern, and the fog

#ifdef VERTEX

void main() {
#ifdef SKINNED
    Skin(world, facing);
    paint = color;
#else
    world = position;
    facing = normal;
    paint = color * vec4(2, 2, 2, 1);
#endif
    place = vec3(uv, FogAt((viewMatrix * vec4(world, 1)).xyz));
    gl_Position = viewProjectionMatrix * vec4(world, 1);
}

#else
#include "Shaders/Studio/Lighting.glsl"

uniform sampler2D picture;
uniform vec4 flash;

void main() {
    vec3 c = paint.rgb, n = normalize(facing);
#ifdef PATTERN
    c *= texture(picture, place.xy).rgb;
#endif
    c *= mix(_GlossyEnvironmentColor.rgb + StudioLight(world + n * 0.04, n), vec3(1), paint.a);
    result = vec4(mix(mix(c, fogColor.rgb, place.z), flash.rgb, flash.a), 1);
}

#endif
