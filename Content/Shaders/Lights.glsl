#include "Shaders/Flashes.glsl"

// Three vectors a light: position and range; colour, and whether it is a flash; the direction of its cone and the cosine
// of half its angle.
uniform vec4 lights[24];
uniform int lightCount;

// Returns the steady light there.
vec3 LightsAt(vec3 point, vec3 facing, out vec3 flashes) {
    vec3 sum = flashes = vec3(0);
    for (int i = 0; i < lightCount * 3; i += 3) {
        vec3 way = lights[i].xyz - point;
        float distance = length(way) + 1e-4, fade = max(1 - distance / lights[i].w, 0);
        float cone = clamp((-dot(way, lights[i + 2].xyz) / distance - lights[i + 2].w) * 12, 0, 1);
        vec3 light = lights[i + 1].rgb * fade * fade * cone * max(dot(facing, way) / distance * 0.6 + 0.4, 0);
        sum += light * (1 - lights[i + 1].w);
        flashes += light * lights[i + 1].w;
    }
    return sum;
}

vec3 LightsAt(vec3 point, vec3 facing) {
    vec3 flashes, steady = LightsAt(point, facing, flashes);
    return steady + flashes;
}
