// Fog that light shows: a glow around a lamp, or the layer above the floor. Drawn on the back faces of a box around it,
// over the saved depth of the scene.
#include "Shaders/Studio/AirBox.glsl"

#ifndef VERTEX
uniform vec4 _savedDepthZBufferParams;
uniform float roomFog, roomFloor, roomTime;

// The way to what the pixel shows, in metres.
float Reach() {
    float depth = texelFetch(_savedDepthMap, SeenPixel(), 0).r;
    float ahead = 1 / (_savedDepthZBufferParams.x * (1 - depth) + _savedDepthZBufferParams.y) / _savedDepthZBufferParams.w;
    return ahead * length(world - eye) * gl_FragCoord.w;
}

#ifdef LAMP
uniform vec4 lampPosition, lampColor; // and the radius of the glow

// The sum of (1 - distance² / radius²)² along the ray, up to this way from the point nearest to the lamp.
float GlowUpTo(float way, float a, float b) {
    float square = way * way;
    return way * (a * a - square * b * (a * 2 / 3 - square * b / 5));
}

void main() {
    vec3 ray = normalize(world - eye), toLamp = lampPosition.xyz - eye;
    float middle = dot(toLamp, ray), square = lampPosition.w * lampPosition.w;
    float a = 1 - (dot(toLamp, toLamp) - middle * middle) / square;
    if (a <= 0) discard;
    float reach = sqrt(a * square), start = max(-reach, -middle), end = min(reach, Reach() - middle);
    if (end <= start) discard;
    float light = (GlowUpTo(end, a, 1 / square) - GlowUpTo(start, a, 1 / square)) / lampPosition.w;
    light = 1 - exp(-light * roomFog * 0.8);
    light *= clamp(1.5 - middle / 12, 0, 1); // the far ones of many lamps would add up, and hide the figures there
    result = vec4(lampColor.rgb * light, light * 0.35);
}
#else
const float height = 1.1; // of the layer

// Banks that drift.
float Bank(vec2 p) {
    vec2 q = sin(p * 0.55 + 1.4 * sin(p.yx * 0.37 + roomTime * 0.11) + roomTime * vec2(0.17, -0.12));
    return 0.65 + 0.35 * q.x * q.y + 0.25 * sin(p.x * 1.3 + q.y * 2 - roomTime * 0.2);
}

void main() {
    vec3 ray = normalize(world - eye);
    float top = (roomFloor + height - eye.y) / ray.y;
    float start = ray.y < 0 ? max(top, 0) : 0, end = min(Reach(), ray.y > 0 ? max(top, 0) : 1e3);
    if (end <= start) discard;
    float low = clamp(1 - (eye.y + ray.y * end - roomFloor) / height, 0, 1); // it is thickest at the floor
    float amount = (end - start) * low * Bank(eye.xz + ray.xz * mix(start, end, 0.7)) * 0.28 * roomFog;
    amount = (1 - exp(-amount)) * smoothstep(2.5, 9, end) * 0.6; // feet stay free of it
    result = vec4((fogColor.rgb * 1.8 + 0.08) * amount, amount);
}
#endif
#endif
