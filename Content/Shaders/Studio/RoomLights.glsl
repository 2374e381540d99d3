// The lamps of a room are baked into its colours. Here they only tell how much of that light is left where a figure
// stands in their way.
#include "Shaders/Studio/Lighting.glsl"

#ifdef UNIFORM_LIGHTS
uniform vec4 roomAmbient;

// In gamma space.
float LampLightLeft(vec3 point, vec3 facing) {
    const vec3 luma = vec3(0.3, 0.5, 0.2);
    float total = dot(roomAmbient.rgb * _GlossyEnvironmentColor.rgb, luma) + 0.02, lost = 0;
    for (int i = bakedLightsStart; i < additionalLightsCount; i++) {
        vec3 way = lightPositions[i].xyz - point;
        float distance = length(way) + 1e-4, range = sqrt(-lightAttenuations[i].y / lightAttenuations[i].x);
        float fade = max(1 - distance / range, 0);
        float light = dot(lightColors[i].rgb, luma) * fade * fade * clamp(dot(facing, way) / distance * 0.8 + 0.2, 0, 1);
        total += light;
        lost += light * (1 - LocalShadow(i, point, 0));
    }
    return sqrt(max(1 - lost * 1.5 / total, 0.11));
}
#else
float LampLightLeft(vec3 point, vec3 facing) { return 1.0; }
#endif
