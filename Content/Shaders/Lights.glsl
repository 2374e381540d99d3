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

// Returns a lit colour with the light of flashes added. They hardly brighten a pale one: each shot beside a wall would
// light up a large part of the picture, and more than three of those in a second harm people who can't bear flashes.
vec3 Flashed(vec3 color, vec3 flashes) {
    const vec3 luma = vec3(0.2126, 0.7152, 0.0722);
    const float most = 0.08; // of the luminance of white. A change by 0.1 counts as a flash
    vec3 lit = color * (1 + flashes);
    float before = dot(color * color, luma) + 1e-5, added = dot(lit * lit, luma) + 1e-5 - before;
    return lit * sqrt((before + added * most / length(vec2(most, added))) / (before + added));
}
