// The passes of PostProcessShaderPass, each with its define. Y turns a blur upright.
#include "Shaders/Screen.glsl"

#ifdef FRAGMENT
#include "Shaders/Studio/Depth.glsl"
#include "Shaders/Studio/Highlights.glsl"

uniform sampler2D _ppMainTexture, _normalsAndSsaoTexture, _CameraDepthAttachment;
uniform vec4 _blurBrightParams, _brightnessFilterColor, _radialBlurParams;
uniform vec4 _ssaoParams0, _ssaoParams1, _sphereSamples[8];
uniform int _ssaoSphereSamplesCount;

#ifdef SSAO
#include "Shaders/Studio/RoomLights.glsl"
#include "Shaders/FigureShadows.glsl"
#include "Shaders/Flashes.glsl"
#endif

vec4 At(vec2 at) { return textureLod(_ppMainTexture, at, 0); }

vec2 Stride() {
#ifdef Y
    return vec2(0, _blurBrightParams.x / textureSize(_ppMainTexture, 0).y);
#else
    return vec2(_blurBrightParams.x / textureSize(_ppMainTexture, 0).x, 0);
#endif
}

// Blurs along surfaces, but not across steps in depth.
vec4 GeometryBlurred() {
    vec4 sum = vec4(0);
    float weights = 0;
    float center = DistanceAt(place);
    for (int i = -2; i <= 2; i++) {
        vec2 at = place + Stride() * i;
        float weight = (3 - abs(i)) * max(1 - abs(DistanceAt(at) - center) * 10 / center, 0.001);
        sum += At(at) * weight;
        weights += weight;
    }
    return sum / weights;
}

// Raises faint light, so that it shows beside the lamps.
vec3 Raised(vec3 light) { return light * 1.8 / (1 + 0.8 * max(light.r, max(light.g, light.b))); }

// In alpha, how much of the light in the picture reaches the surface: past what is near it, and past figures that stand
// in front of lamps. The other channels are a quarter of the light to add.
vec4 Occlusion() {
    vec3 center = WorldAt(place), n = NormalAt(place);
    float angle = NoiseAt(place) * 6.2832, covered = 0, radius = _ssaoParams0.x;
    vec3 u = normalize(cross(n, vec3(cos(angle), 0.37, sin(angle))));
    int count = clamp(_ssaoSphereSamplesCount, 1, 8);
    // X, y and w of clip space.
    vec3 clipCenter = (_worldToClipMatrix * vec4(center, 1)).xyw;
    mat3 axes = mat3(u, cross(n, u), n) * radius, toClip;
    for (int i = 0; i < 3; i++) toClip[i] = (_worldToClipMatrix * vec4(axes[i], 0)).xyw;
    for (int i = 0; i < count; i++) {
        vec3 clip = clipCenter + toClip * _sphereSamples[7 - i].xyz;
        float ahead = clip.z - DistanceAt(clip.xy / clip.z * 0.5 + 0.5);
        covered += float(ahead > 0.05 * radius && ahead < 2 * radius);
    }
    float open = pow(1 - covered / count + 1e-4, 1 / max(_ssaoParams1.x, 0.05));
    open = _ssaoParams0.z + _ssaoParams0.w * open;
    vec3 light = vec3(0);
#if defined SSAO && defined KVD_LIGHTS_WITH_OCCLUSION
    float weight = At(place).a; // shaders write there how much light and shadow change them
    float lit = max(weight * 2 - 1, 0);
    vec3 point = center + n * 0.03, seen = max(At(place).rgb, 0.01), flashes;
    light = Raised(StudioLight(point, n, flashes) * lit);
    light = (light + max(Flashed(seen, Raised(flashes * lit)) / seen - 1, 0)) / 4;
    open = mix(1, open * LampLightLeft(point, n), weight);
#ifdef KVD_RECEIVE_SHADOWS
    open *= Unshadowed(point, n, clamp(weight * 3 - 1, 0, 1) * 1.5); // reflections and the blur wash it out
#endif
#endif
    return vec4(light, open);
}

#ifdef BLEND_AIR
uniform sampler2D _savedDepthMap;
uniform vec4 _savedDepthZBufferParams;

float Nearness(ivec2 pixel) {
    return _savedDepthZBufferParams.x * (1 - texelFetch(_savedDepthMap, pixel, 0).r) + _savedDepthZBufferParams.y;
}

// Light in the air, from a picture of half the size. Of the four nearest values, those that end at another depth don't
// count, or the light would shine around the figures in it.
vec4 Air() {
    vec2 at = gl_FragCoord.xy / 2 - 0.5, first = floor(at), sum = vec2(0);
    ivec2 size = textureSize(_ppMainTexture, 0);
    float own = Nearness(ivec2(gl_FragCoord.xy)), weights = 0;
    for (int i = 0; i < 4; i++) {
        vec2 next = clamp(first + vec2(i & 1, i >> 1), vec2(0), size - 1.0), share = 1 - abs(next - at);
        float weight = share.x * share.y * (abs(Nearness(ivec2(next) * 2) - own) < 0.1 * own ? 1 : 0.001);
        sum += next * weight;
        weights += weight;
    }
    return textureLod(_ppMainTexture, (sum / weights + 0.5) / size, 0); // in their middle, it mixes them
}
#endif

void main() {
    result = vec4(0);
#if defined COPY
    result = vec4(At(place).rgb, 1);
#elif defined APPLY_OCCLUSION
    vec4 light = textureLod(_normalsAndSsaoTexture, place, 0), seen = At(place);
    vec3 shade = mix(vec3(0.02, 0.02, 0.07), vec3(0), light.a); // it is blue
    // A bright surface gains less than a dark one, or white and brass would burn out beside each flash.
    vec3 added = light.rgb * 4 * (1 - 0.7 * min(max(seen.r, max(seen.g, seen.b)), 1));
    // What shadows don't darken glows. From here on, alpha tells that.
    result = vec4(KeepHue(seen.rgb * (light.a + added) + light.rgb * 0.3 + shade), max(1 - seen.a * 5, 0));
    gl_FragDepth = textureLod(_depthTexture, place, 0).r;
#elif defined BLEND_AIR
    result = Air();
#elif defined COPY_ALPHA
    result = At(place).aaaa;
#elif defined COPY_DEPTH
    gl_FragDepth = textureLod(_CameraDepthAttachment, place, 0).r;
#elif defined BLUR
    result = Blurred(_ppMainTexture, Stride());
#elif defined BLUR_ALPHA
    result = vec4(At(place).rgb, Blurred(_ppMainTexture, Stride()).a);
#elif defined GEOMETRY_BLUR
    result = GeometryBlurred();
#elif defined RADIAL_BLUR
    for (int i = 0; i < 12; i++) result += At(mix(place, _radialBlurParams.xy, i * _radialBlurParams.z / 6000)) / 12;
#elif defined BRIGHTNESS
    result = max(At(place) - _blurBrightParams.y, 0) / max(1 - _blurBrightParams.y, 0.01) * _brightnessFilterColor;
#ifdef KVD_LIGHTS_WITH_OCCLUSION
    result *= clamp(At(place).a * 1.5 - 0.5, 0, 1); // only what burns or glows
#endif
#elif defined SSAO
    result = Occlusion();
#else
    result = vec4(NormalAt(place) * 0.5 + 0.5, 1);
#endif
}
#endif
