// Light that falls through a window: with AIR the dust that shows it, else the panes on whatever it meets. Drawn on the
// back faces of the beam's box, over the saved depth of the scene.
#include "Shaders/Studio/AirBox.glsl"

#ifndef VERTEX
#include "Shaders/Studio/Lighting.glsl"
uniform mat4 worldToBeam, _savedInvViewProjMatrix;
uniform vec4 beamSource, beamColor; // where the light comes from; how much of it the dust shows
uniform float roomTime, roomRain;
uniform sampler2D _noiseTexture, panes;

float Panes(vec3 p) { return textureLod(panes, p.xy * 0.5 + 0.5, 1).r; }

// The point that a pixel shows, times W, which is one over its depth.
vec4 SeenAt(vec2 pixel) {
    vec2 size = vec2(textureSize(_savedDepthMap, 0));
    pixel = clamp(pixel, vec2(0.5), size - 0.5);
    return _savedInvViewProjMatrix * vec4(vec3(pixel / size, texelFetch(_savedDepthMap, ivec2(pixel), 0).r) * 2 - 1, 1);
}

vec3 SurfaceAt(vec2 pixel) {
    vec4 seen = SeenAt(pixel);
    return seen.xyz / seen.w;
}

#ifdef AIR
// Nearly a sine, and much faster on a software renderer.
vec3 Wave(vec3 x) {
    x = fract(x / 6.2832 + 0.5) * 2 - 1;
    return x * (4 - 4 * abs(x));
}

float Dust(vec3 p) {
    p.y -= roomTime * 0.05;
    vec3 q = Wave(p * 2.1 + Wave(p.zxy * 1.7 + roomTime * 0.2) * 1.3);
    return 0.75 + 0.35 * q.x * q.y + 0.2 * q.z;
}

// How much of the light the dust shows between two places of the ray.
float Air(vec3 o, vec3 d, vec3 ray, float start, float end, int own) {
    // Along the ray, the place in the shadow map changes evenly.
    vec4 inMap = vec4(0), mapStep = vec4(0), shadow = lightShadowParams[max(own, 0)];
    if (own >= 0) {
        mat4 toMap = lightWorldToShadow[int(shadow.z)];
        inMap = toMap * vec4(eye, 1);
        mapStep = toMap * vec4(ray, 0);
    }
    int steps = clamp(int(90 / (end * length(ray))), 6, 10); // fewer far away
    float sum = 0;
    float noise = texelFetch(_noiseTexture, ivec2(gl_FragCoord.xy) % textureSize(_noiseTexture, 0), 0).r;
    for (int i = 0; i < steps; i++) {
        float t = mix(start, end, (i + noise) / steps), open = 1;
        vec3 p = o + d * t;
#ifdef KVD_RECEIVE_SHADOWS
        if (own >= 0) open = SampleShadowAt(_dynamicShadowMap, inMap + mapStep * t, _shadowMapDepthBias.z, 0);
#endif
        sum += Panes(p) * (1 - p.z * 0.75) * Dust(eye + ray * t) * mix(1, open, shadow.x);
    }
    sum = 1 - exp(-sum / steps * (end - start) * length(ray) * 0.5);
    return sum * clamp(1.7 - start * length(ray) / 16, 0.3, 1); // the far ones of a row of windows would add up to fog
}
#else
// Drops that run down the glass, each with the trail above it: how much light they catch.
float Drops(vec2 p) {
    p = p * vec2(12, 1.3) + vec2(0.3 * sin(p.y * 9 + p.x * 2), 0);
    float chance = fract(sin(floor(p.x) * 127.1) * 437.5);
    float way = fract(p.y + roomTime * (0.12 + 0.35 * chance) + chance * 7);
    float head = smoothstep(0.05, 0.02, abs(way - 0.05)), trail = (1 - way) * (1 - way) * 0.35;
    return roomRain * smoothstep(0.5, 0.2, abs(fract(p.x) - 0.5)) * max(head, trail) * float(chance > 0.3);
}

// From the neighbours on the same surface: those beyond an edge lie farther away.
vec3 Slope(vec3 surface, vec2 way) {
    vec3 next = SurfaceAt(gl_FragCoord.xy + way) - surface, last = surface - SurfaceAt(gl_FragCoord.xy - way);
    return dot(next, next) < dot(last, last) ? next : last;
}

// Ink is as dark in the light as out of it. It lies around figures, so within its width the surface ends, and what is
// seen beside it lies behind. Along a surface W changes evenly.
bool IsInk() {
    float width = ceil(0.0026 * float(textureSize(_savedDepthMap, 0).y)), own = SeenAt(gl_FragCoord.xy).w, behind = 0;
    for (int i = 0; i < 2; i++) {
        vec2 way = vec2(1 - i, i) * width;
        behind = max(behind, 2 * own - SeenAt(gl_FragCoord.xy + way).w - SeenAt(gl_FragCoord.xy - way).w);
    }
    return behind > 0.12 * own * own; // metres
}

// How much of the light falls on a surface, whose place in the beam is given.
float Pool(vec3 surface, vec3 inBeam, bool isInside, int own) {
    const float glass = -0.022; // it lies behind the bars of the window
    float drops = 0;
    if (roomRain > 0 && max(abs(inBeam.x), abs(inBeam.y)) < 1) {
        drops = Drops(inBeam.xy);
        if (inBeam.z < glass && inBeam.z > 2 * glass) return drops;
    }
    if (!isInside || IsInk()) return 0.0;
    vec3 n = normalize(cross(Slope(surface, vec2(0, 1)), Slope(surface, vec2(1, 0))));
    float light = Panes(inBeam) * (1 - drops) * clamp(dot(n, normalize(beamSource.xyz - surface)) * 1.4, 0, 1);
    return own < 0 ? light : light * LocalShadow(own, surface + n * 0.03, _shadowParams.x);
}
#endif

void main() {
    vec3 surface = SurfaceAt(SeenPixel() + 0.5), ray = world - eye;
    vec3 o = (worldToBeam * vec4(eye, 1)).xyz, d = mat3(worldToBeam) * ray;
    vec3 a = (vec3(-1, -1, 0) - o) / d, b = (vec3(1) - o) / d, near = min(a, b), far = max(a, b);
    float start = max(max(near.x, near.y), max(near.z, 0)), end = min(min(far.x, far.y), far.z);
    float hit = length(surface - eye) / length(ray);
    if (min(end, hit) <= start) discard;

    int own = -1; // its light among those that have shadows
    for (int i = bakedLightsStart; i < additionalLightsCount; i++)
        if (distance(lightPositions[i].xyz, beamSource.xyz) < 0.1) own = i;
#ifdef AIR
    float air = Air(o, d, ray, start, min(end, hit), own) * 0.8 * beamColor.a;
    result = vec4(beamColor.rgb, 1) * air; // covers what is behind it, so that beams in a row never add up to white
#else
    result = vec4(beamColor.rgb * Pool(surface, o + d * hit, hit < end, own) * 0.6, 0);
#endif
}
#endif
