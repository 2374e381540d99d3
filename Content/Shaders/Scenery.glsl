// Baked scenery: its light is in the colours of its vertices, at half strength. Alpha is glow.
#include "Shaders/Common.glsl"
#ifdef STUDIO
#define PIXEL_LIGHTS
#include "Shaders/Studio/Lighting.glsl"
#else
#include "Shaders/Lights.glsl"
#endif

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
#ifdef PIXEL_LIGHTS
#include "Shaders/FigureShadows.glsl"
#endif

#ifdef STUDIO
#include "Shaders/Studio/Highlights.glsl"
uniform sampler2D _floorMirror; // what the floor reflects, mirrored sideways, at half size
uniform float _floorMirrorStrength, polish, roomFloor;

vec3 Mirrored() {
    vec2 texel = 1.0 / textureSize(_floorMirror, 0), at = gl_FragCoord.xy / 2 * texel;
    at.x = 1 - at.x;
    vec3 sum = vec3(0);
    for (int i = 0; i < 4; i++) sum += textureLod(_floorMirror, at + (vec2(i & 1, i >> 1) - 0.5) * vec2(1.5, 3) * texel, 0).rgb;
    return sum / 4;
}

// Most at a flat angle.
float ReflectionAt(vec3 point) {
    vec3 seen = (viewMatrix * vec4(point, 1)).xyz;
    float grazing = 1 - abs(dot(seen, mat3(viewMatrix)[1])) / length(seen);
    return polish * _floorMirrorStrength * float(abs(point.y - roomFloor) < 0.03) * (0.15 + 0.85 * grazing * grazing * grazing);
}
#endif

void main() {
    vec3 c = paint.rgb;
#ifdef PATTERN
    c *= texture(picture, place).rgb;
#endif
#ifdef STUDIO
#ifdef PATTERN
    c = mix(c, Mirrored(), ReflectionAt(world) * (1 - paint.a));
#endif
#ifndef KVD_LIGHTS_WITH_OCCLUSION
    c *= 1 + StudioLight(world, normalize(facing)) * lit;
#endif
    result = vec4(KeepHue(c + fogColor.rgb * paint.a), lit * (1 - paint.a)); // in alpha, how much shadows darken it
    return;
#elif defined PIXEL_LIGHTS
    c *= Unshadowed(world, facing, lit) + LightsAt(world, normalize(facing)) * lit;
#endif
    result = vec4(c + fogColor.rgb * paint.a, 1);
}

#endif
