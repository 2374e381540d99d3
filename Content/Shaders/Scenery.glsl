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
uniform sampler2D picture;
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
    if (lightCount > 0) {
        vec3 flashes, shade = vec3(1);
        paint.rgb *= 1 + LightsAt(position, normal, flashes) * (1 - color.a);
#ifdef PATTERN
        shade = max(textureLod(picture, vec2(0), 16).rgb, 0.01); // its smallest level is its average
#endif
        paint.rgb = Flashed(paint.rgb * shade, flashes * (1 - color.a)) / shade;
    }
#endif
#ifdef PATTERN
    place = uv;
#endif
    gl_Position = projectionMatrix * vec4(seen, 1);
}

#else

#ifdef PIXEL_LIGHTS
#include "Shaders/FigureShadows.glsl"
#endif

#ifdef STUDIO
#include "Shaders/Studio/Highlights.glsl"
uniform sampler2D _floorMirror, _floorStreaks; // what the floor reflects, mirrored sideways; the second is blurred
uniform float _floorMirrorStrength, polish, roomFloor, roomTime;
uniform float roomShine, roomRain; // how much polished floors mirror, and how wet they are

// How deep the water stands here, from 0 to 1.
float Puddle(vec2 p) {
    vec2 q = sin(p * 0.8 + 1.6 * sin(p.yx * 0.53 + 0.7));
    return roomRain * smoothstep(0.1, 0.35, q.x * q.y + 0.25 * sin(p.x * 1.9 + p.y * 1.3) + 0.22);
}

// The slope of the rings that drops make. Each cell has one drop after the other.
vec2 Ripple(vec2 p) {
    vec2 cell = floor(p / 0.8);
    float chance = fract(sin(dot(cell, vec2(12.99, 78.23))) * 43758.5), age = fract(roomTime * 0.7 + chance);
    vec2 way = p - (cell + 0.5) * 0.8;
    float far = length(way) + 1e-4, ring = (far - age * 0.4) * 18;
    return way / far * sin(ring * 1.5) * max(1 - abs(ring), 0) * (1 - age);
}

// What a point of the floor shows, seen from the eye.
vec3 Polished(vec3 c, vec3 point) {
    if (polish * _floorMirrorStrength <= 0 || abs(point.y - roomFloor) > 0.03) return c;
    vec3 seen = (viewMatrix * vec4(point, 1)).xyz;
    float grazing = 1 - abs(dot(seen, mat3(viewMatrix)[1])) / length(seen), water = 0;
    vec2 ripple = vec2(0);
    if (roomRain > 0) {
        water = Puddle(point.xz);
        if (water > 0) ripple = (mat3(viewMatrix) * vec3(Ripple(point.xz), 0).xzy).xy * 0.02 * water;
    }
    float strength = _floorMirrorStrength * roomShine * (0.15 + 0.85 * grazing * grazing * grazing);
    c *= 1 - 0.4 * water;
    vec2 at = gl_FragCoord.xy / 2 / textureSize(_floorMirror, 0) + ripple;
    at.x = 1 - at.x;
    vec3 mirrored = mix(textureLod(_floorStreaks, at, 0).rgb, textureLod(_floorMirror, at, 0).rgb, 0.25 + 0.75 * water);
    mirrored *= 0.85 + 0.2 * dot(mirrored, mirrored); // lamps are brighter than their picture
    return mix(c, mirrored, min(mix(strength, 0.35 + 0.6 * grazing, water), 0.9));
}
#endif

void main() {
    vec3 c = paint.rgb;
#ifdef PATTERN
    c *= texture(picture, place).rgb;
#endif
#ifdef STUDIO
#ifdef PATTERN
    c = mix(Polished(c, world), c, paint.a);
#endif
#ifndef KVD_LIGHTS_WITH_OCCLUSION
    c *= 1 + StudioLight(world, normalize(facing)) * lit;
#endif
    result = vec4(KeepHue(c + fogColor.rgb * paint.a), lit * (1 - paint.a)); // in alpha, how much shadows darken it
    return;
#elif defined PIXEL_LIGHTS
    vec3 flashes, steady = LightsAt(world, normalize(facing), flashes);
    c *= Unshadowed(world, facing, lit) + steady * lit;
    if (lightCount > 0) c = Flashed(c, flashes * lit);
#endif
    result = vec4(c + fogColor.rgb * paint.a, 1);
}

#endif
