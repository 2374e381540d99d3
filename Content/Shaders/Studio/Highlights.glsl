// A target holds colours up to 1. If each channel were just cut there, brass and lamplight would turn lemon yellow.
vec3 KeepHue(vec3 c) {
    float peak = max(max(c.r, c.g), max(c.b, 1));
    return mix(min(c, 1), c / peak, 0.85); // so that the brightest still goes white
}
