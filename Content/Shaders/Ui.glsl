#ifdef VERTEX

out vec2 place;
out vec4 tint;
flat out float sharpness, edge, glow;

void main() {
    place = uv;
    tint = color;
    sharpness = normal.x; // of a glyph: how much its opacity changes with its distances; 0 of a picture
    glow = normal.y; // adds light, and covers nothing
    // The normal's z thickens a glyph, as a fraction of the distance range; but the rim of the quad must stay clear.
    edge = 0.5 - clamp(0.5 - 0.5 / max(sharpness, 1e-6), 0, normal.z);
    gl_Position = viewProjectionMatrix * vec4(position, 1);
}

#else

in vec2 place;
in vec4 tint;
flat in float sharpness, edge, glow;

uniform sampler2D picture;
#ifdef GLYPHS
uniform sampler2D glyphs;
#endif

#ifdef SATURATION
uniform float _Saturation; // 0 is grey, 1 the own colours
#endif

out vec4 result;

void main() {
    result = texture(picture, place) * tint;
#ifdef GLYPHS
    // How much of this pixel lies within the outline.
    float covered = clamp((texture(glyphs, place).a - edge) * sharpness + 0.5, 0, 1);
    if (sharpness > 0) result = vec4(tint.rgb, tint.a * covered);
#endif
#ifdef SATURATION
    result.rgb = mix(vec3(dot(result.rgb, vec3(0.299, 0.587, 0.114))), result.rgb, _Saturation);
#endif
    result = vec4(result.rgb * result.a, result.a * (1 - glow));
}

#endif
