// The shadows that figures cast from nearly straight above, on upward surfaces of the scenery.
#ifdef FIGURE_SHADOWS
uniform sampler2DShadow figureShadows;
uniform mat4 figureShadowMatrix;

// What is left of the light on a surface that shadows darken by this part.
float Unshadowed(vec3 point, vec3 facing, float lit) {
    vec3 place = (figureShadowMatrix * vec4(point, 1)).xyz;
    float open = 0;
    for (int i = 0; i < 4; i++) open += texture(figureShadows, place * 0.5 + 0.5 + vec3(vec2(i & 1, i >> 1) - 0.5, 0) / 1024);
    float strength = 0.4 * lit * clamp(facing.y * 2, 0, 1) * clamp(8 - 8 * max(abs(place.x), abs(place.y)), 0, 1);
    return 1 - strength * (1 - open / 4);
}
#else
float Unshadowed(vec3 point, vec3 facing, float lit) { return 1.0; }
#endif
