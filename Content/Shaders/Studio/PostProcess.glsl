// The passes of PostProcessShaderPass, each with its define. Y turns a blur upright.
#include "Shaders/Screen.glsl"

#ifdef FRAGMENT
#include "Shaders/Studio/Depth.glsl"

uniform sampler2D _ppMainTexture, _CameraDepthAttachment;
uniform vec4 _blurBrightParams, _brightnessFilterColor, _radialBlurParams;
uniform vec4 _ssaoParams0, _ssaoParams1, _sphereSamples[8];
uniform int _ssaoSphereSamplesCount;

vec4 At(vec2 at) { return textureLod(_ppMainTexture, at, 0); }

vec2 Stride() {
#ifdef Y
    return vec2(0, _blurBrightParams.x / textureSize(_ppMainTexture, 0).y);
#else
    return vec2(_blurBrightParams.x / textureSize(_ppMainTexture, 0).x, 0);
#endif
}

// Blurs the occlusion, but not across steps in depth.
vec4 GeometryBlurred() {
    vec2 sum = vec2(0);
    float center = DistanceAt(place);
    for (int i = -2; i <= 2; i++) {
        vec2 at = place + Stride() * i;
        sum += vec2(At(at).a, 1) * (3 - abs(i)) * max(1 - abs(DistanceAt(at) - center) * 10 / center, 0.001);
    }
    return vec4(At(place).rgb, sum.x / sum.y);
}

// The normal, and in alpha how much light reaches the surface.
vec4 Occlusion() {
    vec3 center = WorldAt(place), n = NormalAt(place);
    float angle = NoiseAt(place) * 6.2832, covered = 0, radius = _ssaoParams0.x;
    vec3 u = normalize(cross(n, vec3(cos(angle), 0.37, sin(angle))));
    int count = clamp(_ssaoSphereSamplesCount, 1, 8);
    for (int i = 0; i < count; i++) {
        vec4 clip = _worldToClipMatrix * vec4(center + mat3(u, cross(n, u), n) * _sphereSamples[7 - i].xyz * radius, 1);
        float ahead = clip.w - DistanceAt(clip.xy / clip.w * 0.5 + 0.5);
        covered += float(ahead > 0.05 * radius && ahead < 2 * radius);
    }
    float open = pow(1 - covered / count + 1e-4, 1 / max(_ssaoParams1.x, 0.05));
    return vec4(n * 0.5 + 0.5, _ssaoParams0.z + _ssaoParams0.w * open);
}

void main() {
    result = vec4(0);
#if defined COPY
    result = vec4(At(place).rgb, 1);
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
#elif defined SSAO
    result = Occlusion();
#else
    result = vec4(NormalAt(place) * 0.5 + 0.5, 1);
#endif
}
#endif
