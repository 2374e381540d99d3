#ifdef VERTEX
#define VARYING out
#else
#define VARYING in
out vec4 result;
#endif

uniform vec4 fogColor; // and the most that it covers
uniform vec2 fogRange; // where it starts, and 1 / its depth

float FogAt(vec3 seen) { return clamp((length(seen) - fogRange.x) * fogRange.y, 0, fogColor.a); }
// Figures stand out from the usual haze, but not from dense fog.
float FogOnFigure(vec3 seen, float inHaze) { return FogAt(seen) * mix(inHaze, 1, smoothstep(0.6, 0.95, fogColor.a)); }
