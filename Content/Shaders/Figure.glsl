// Lit from the camera, so that a figure reads the same from every side: warm key light, cold shade, cold rim.
#include "Shaders/Common.glsl"
#include "Shaders/Skin.glsl"
#include "Shaders/Dissolve.glsl"

uniform vec4 keyLight; // its colour, and whether there is fog
uniform vec4 flash, tint; // each a colour and an amount

VARYING vec4 paint;  // colour and glow
VARYING vec3 facing; // towards the right, up and the eye
VARYING vec2 finish; // gloss and fog
#ifdef STUDIO
VARYING vec3 point, outside;
#include "Shaders/Studio/Lighting.glsl"
#endif

#ifdef VERTEX
#ifdef KVD_LIGHTS_WITH_OCCLUSION
vec3 LightsAt(vec3 point, vec3 facing) {
    vec3 sum = vec3(0);
    for (int i = 0; i < bakedLightsStart; i++) sum += UnshadowedLight(i, point, facing);
    return sum;
}
#elif defined STUDIO
vec3 LightsAt(vec3 point, vec3 facing) { return vec3(0); }
#else
#include "Shaders/Lights.glsl"
#endif

void main() {
    vec3 world, outwards;
    Skin(world, outwards);
    vec3 seen = (viewMatrix * vec4(world, 1)).xyz, n = mat3(viewMatrix) * outwards, ray = normalize(seen);
    vec3 right = normalize(vec3(-ray.z, 0, ray.x));
    facing = vec3(dot(n, right), dot(n, cross(right, ray)), -dot(n, ray));
    paint = color;
    paint.rgb = mix(paint.rgb, tint.rgb * (0.45 + 0.8 * dot(color.rgb, vec3(0.3, 0.5, 0.2))), tint.a);
    paint.rgb *= 1 + min(LightsAt(world, outwards) * 0.35, 0.5) * (1 - color.a);
    paint.rgb *= 1 + 0.5 * smoothstep(7, 20, length(seen)); // so that far guests stand out from the room
#ifdef STUDIO
    point = world + outwards * 0.05;
    outside = outwards;
#endif
    finish = vec2(uv.x, FogOnFigure(seen, 0.5) * keyLight.a);
#ifdef DISSOLVE
    rest = position;
#endif
    gl_Position = projectionMatrix * vec4(seen, 1);
}

#else

void main() {
    vec3 n = normalize(facing);
    float lit = dot(n, vec3(-0.48, 0.68, 0.55));
    vec3 c = paint.rgb * mix(vec3(0.52, 0.5, 0.68), keyLight.rgb, smoothstep(0.12, 0.26, lit) * 0.62 + max(lit, 0) * 0.42);
    c *= 1 + finish.x * (smoothstep(0.6, 0.72, lit) * 0.14 - (1 - smoothstep(0.05, 0.25, abs(lit - 0.1))) * 0.3);
    c += (paint.rgb * 0.6 + 0.3) * finish.x * smoothstep(0.93, 0.96, lit);
    c += vec3(0.2, 0.4, 0.52) * (paint.rgb + 0.4) * smoothstep(0.66, 0.8, dot(n, vec3(0.88, 0.25, -0.4)) + 0.25);
#if defined STUDIO && !defined KVD_LIGHTS_WITH_OCCLUSION
    c *= 1 + StudioLight(point, normalize(outside)) * 0.5;
#endif
    c = mix(c, paint.rgb + n.z * n.z * 0.06, paint.a);
    c = mix(mix(c, fogColor.rgb, finish.y), flash.rgb, flash.a * (1 - 0.9 * paint.a)); // eyes show through a hit
#ifdef DISSOLVE
    float left = DistanceFromHole();
    if (left < 0) discard;
    if (left < 0.09) c = left < 0.035 ? dissolve.rgb + 0.45 : dissolve.rgb;
#endif
#ifdef STUDIO
    result = vec4(c, 0.3 * (1 - paint.a)); // how much shadows darken it: a figure stays easy to see
#else
    result = vec4(c, 1);
#endif
}

#endif
