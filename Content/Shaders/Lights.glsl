// Three vectors a light: position and range; colour; the direction of its cone and the cosine of half its angle.
uniform vec4 lights[24];
uniform int lightCount;

vec3 LightsAt(vec3 point, vec3 facing) {
    vec3 sum = vec3(0);
    for (int i = 0; i < lightCount * 3; i += 3) {
        vec3 way = lights[i].xyz - point;
        float distance = length(way) + 1e-4, fade = max(1 - distance / lights[i].w, 0);
        float cone = clamp((-dot(way, lights[i + 2].xyz) / distance - lights[i + 2].w) * 12, 0, 1);
        sum += lights[i + 1].rgb * fade * fade * cone * max(dot(facing, way) / distance * 0.6 + 0.4, 0);
    }
    return sum;
}
