// Returns a lit colour with the light of flashes added. They hardly brighten a pale one: each shot beside a wall would
// light up a large part of the picture, and more than three of those in a second harm people who can't bear flashes.
vec3 Flashed(vec3 color, vec3 flashes) {
    const vec3 luma = vec3(0.2126, 0.7152, 0.0722);
    const float most = 0.08; // of the luminance of white. A change by 0.1 counts as a flash
    vec3 lit = color * (1 + flashes);
    float before = dot(color * color, luma) + 1e-5, added = dot(lit * lit, luma) + 1e-5 - before;
    return lit * sqrt((before + added * most / length(vec2(most, added))) / (before + added));
}
