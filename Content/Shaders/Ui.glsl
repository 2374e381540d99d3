#ifdef VERTEX

out vec2 place;
out vec4 tint;
flat out float isGlyph, glow, swell;

void main() {
    place = uv;
    tint = color;
    isGlyph = normal.x;
    glow = normal.y; // adds light, and covers nothing
    swell = normal.z; // thickens a glyph, as a fraction of the distance range
    gl_Position = viewProjectionMatrix * vec4(position, 1);
}

#else

in vec2 place;
in vec4 tint;
flat in float isGlyph, glow, swell;

uniform sampler2D picture;
#ifdef GLYPHS
uniform sampler2D glyphs;
uniform vec4 glyphPage; // its size in pixels, and how many of them a distance from 0 to 1 spans
#endif

#ifdef SATURATION
uniform float _Saturation; // 0 is grey, 1 the own colours
#endif

out vec4 result;

void main() {
    result = texture(picture, place) * tint;
#ifdef GLYPHS
    // How much of this pixel lies within the outline: the distance to it, in pixels of the screen.
    vec2 x = dFdx(place), y = dFdy(place);
    float pixels = glyphPage.x * sqrt(0.5 * (dot(x, x) + dot(y, y)));
    float edge = 0.5 - clamp(0.5 - 0.5 * pixels / glyphPage.y, 0, swell); // the rim of the quad must stay clear
    float covered = clamp((texture(glyphs, place).a - edge) * glyphPage.y / pixels + 0.5, 0, 1);
    if (isGlyph > 0) result = vec4(tint.rgb, tint.a * covered);
#endif
#ifdef SATURATION
    result.rgb = mix(vec3(dot(result.rgb, vec3(0.299, 0.587, 0.114))), result.rgb, _Saturation);
#endif
    result = vec4(result.rgb * result.a, result.a * (1 - glow));
}

#endif
