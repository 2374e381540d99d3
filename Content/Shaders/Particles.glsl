#ifdef VERTEX

out vec2 place;
out vec4 tint;

void main() {
    place = uv;
    tint = color;
    vec4 seen = viewMatrix * vec4(position, 1);
#ifdef STRETCHED
    // The normal lies along the particle's way: its sides are to the right and left of that, as far away as it is long.
    vec3 side = cross(mat3(viewMatrix) * normal, seen.xyz);
    seen.xyz += side * (length(normal) / max(length(side), 1e-6));
#else
    // What would fill the picture from up close fades, and then costs nothing.
    float shown = smoothstep(0.9, 1.6, -seen.z / max(length(normal.xy), 1e-4));
    tint.a *= shown;
    if (shown > 0) seen.xy += normal.xy;
    // Deeper by up to normal.z metres, at the same place of the picture. Up close the floor would soon be nearer.
    seen.xyz *= 1 + clamp(-0.25 * seen.z - 0.4, 0, normal.z) / max(-seen.z, 0.1);
#endif
    gl_Position = projectionMatrix * seen;
}

#else

in vec2 place;
in vec4 tint;

uniform sampler2D picture;
uniform float glow; // 1 adds light, 0 covers what is behind

out vec4 result;

void main() {
    vec4 color = texture(picture, place) * tint;
    result = vec4(color.rgb * color.a, color.a * (1 - glow));
}

#endif
