#ifdef VERTEX

noperspective out vec2 place; // nothing on a canvas has a depth
noperspective out vec4 tint;
flat out float sharpness, edge, glow;
flat out vec4 rim;

void main() {
    place = uv;
    tint = color;
    sharpness = normal.x; // of a glyph: how much its opacity changes with its distances; 0 of a picture
    glow = normal.y; // adds light, and covers nothing
    // The line around a glyph, of 6 bits a channel. Its width is a fraction of the distance range; but the quad's
    // border must stay clear.
    const float rimWidth = 0.36;
    edge = 0.5 - clamp(0.5 - 0.5 / max(sharpness, 1e-6), 0, rimWidth);
    rim = vec4((ivec4(normal.z) >> ivec4(18, 12, 6, 0)) & 63) / 63;
    rim = vec4(rim.rgb, 1) * rim.a * color.a;
    gl_Position = viewProjectionMatrix * vec4(position, 1);
}

#else

noperspective in vec2 place;
noperspective in vec4 tint;
flat in float sharpness, edge, glow;
flat in vec4 rim;

uniform sampler2D picture;
#ifdef GLYPHS
uniform sampler2D glyphs;
#endif

#ifdef SATURATION
uniform float _Saturation; // 0 is grey, 1 the own colours
#endif

out vec4 result;

void main() {
#if defined(PICTURES) || !defined(GLYPHS)
    result = texture(picture, place) * tint;
    result.rgb *= result.a;
#endif
#ifdef GLYPHS
    // How much of this pixel lies within the glyph, and within the line around it.
    vec2 covered = clamp((texture(glyphs, place).a - vec2(0.5, edge)) * sharpness + 0.5, 0, 1);
#ifdef PICTURES
    if (sharpness > 0)
#endif
        result = mix(rim * covered.y, vec4(tint.rgb, 1), tint.a * covered.x);
#endif
#ifdef SATURATION
    result.rgb = mix(vec3(dot(result.rgb, vec3(0.299, 0.587, 0.114))), result.rgb, _Saturation);
#endif
    result.a *= 1 - glow;
}

#endif
