// Combines the back buffer with the effects whose keywords are on.
#include "Shaders/Screen.glsl"

#ifdef FRAGMENT
#include "Shaders/Studio/Depth.glsl"
#include "Shaders/Studio/Highlights.glsl"

uniform sampler2D _ppMainTexture, _blurTexture, _bloomTexture, _lensTexture, _colorCorrectionLUT;
uniform vec4 _dofParams, _colorGradingColor, _colorGradingParams, _vignetteColor, _vignetteParams;
uniform vec4 _edgeDetectionColor, _edgeDetectionParams0, _edgeDetectionParams1;
uniform vec4 _sepiaSaturationColor, _sepiaModulationColor, _ditheringColorDark, _ditheringColorBright;

uniform vec4 roomGrading, roomFilter; // factors of exposure, contrast and saturation; a colour filter
uniform vec4 volumeGrading; // a colour filter, and the saturation

float Luma(vec3 c) { return dot(c, vec3(0.299, 0.587, 0.114)); }

// Whether normals and whether depths break here.
vec2 Edges() {
    vec2 step = _edgeDetectionParams0.x / textureSize(_depthTexture, 0);
    float center = DistanceAt(place);
    float grazing = 1 - abs(dot(NormalAt(place), normalize(_cameraWorldPos.xyz - WorldAt(place))));
    float allowance = 1 + max(grazing - _edgeDetectionParams1.x, 0) * _edgeDetectionParams1.y;
    float depths = abs(DistanceAt(place + step) + DistanceAt(place - step) - 2 * center) / center * _edgeDetectionParams0.w;
    float normals = length(NormalAt(place + step) - NormalAt(place - step));
    return vec2(normals > _edgeDetectionParams0.y, depths > _edgeDetectionParams0.z * allowance);
}

vec3 Graded(vec3 c) {
    c *= _colorGradingParams.x * roomGrading.x;
    // Of the brightness alone, or reds would burn. What is dark stays easy to see.
    c += (Luma(c) - 0.5) * (_colorGradingParams.y * roomGrading.y - 1) * min(Luma(c) * 2.5, 1);
    c *= roomFilter.rgb * mix(vec3(1), _colorGradingColor.rgb, _colorGradingColor.a);
    if (_colorGradingParams.z != 0) {
        const vec3 grey = vec3(0.57735);
        float angle = _colorGradingParams.z * 6.2832;
        c = c * cos(angle) + cross(grey, c) * sin(angle) + grey * dot(grey, c) * (1 - cos(angle));
    }
    return mix(vec3(Luma(c)), c, _colorGradingParams.w * roomGrading.z);
}

void main() {
    vec3 c = Smoothed(_ppMainTexture);
#ifdef KVD_POSTPROCESS_EDGE_DETECTION
    vec2 edges = Edges();
    c = mix(c, _edgeDetectionColor.rgb, max(edges.x, edges.y) * _edgeDetectionColor.a);
    if (_edgeDetectionParams1.zw != vec2(0)) c = vec3(edges * _edgeDetectionParams1.zw, 0);
#endif
#ifdef KVD_POSTPROCESS_DEPTH_OF_FIELD
    c = mix(c, texture(_blurTexture, place).rgb, clamp(abs(DistanceAt(place) - _dofParams.x) / max(_dofParams.y, 0.01) - 0.5, 0, 1));
#endif
#ifdef KVD_POSTPROCESS_BLOOM
    vec3 bloom = texture(_bloomTexture, place).rgb;
#ifdef KVD_POSTPROCESS_USE_LENS_TEXTURE
    bloom *= 1 + texture(_lensTexture, place).rgb;
#endif
    c += bloom * max(1 - c, 0); // or flames and lamps would burn out
#endif
#ifdef KVD_POSTPROCESS_COLOR_GRADING
    c = Graded(c);
    c = KeepHue(mix(vec3(Luma(c)), c, volumeGrading.a) * volumeGrading.rgb);
#endif
#ifdef KVD_POSTPROCESS_COLOR_CORRECTION
    for (int i = 0; i < 3; i++) c[i] = textureLod(_colorCorrectionLUT, vec2((c[i] * 255 + 0.5) / 256, 0.5), 0)[i];
#endif
#ifdef KVD_POSTPROCESS_SEPIA
    c = dot(c, _sepiaSaturationColor.rgb) * _sepiaModulationColor.rgb;
#endif
#ifdef KVD_POSTPROCESS_VIGNETTE
    float outwards = length((place * 2 - 1) * vec2(mix(_vignetteParams.x, 1, _vignetteParams.z), 1)) / _vignetteParams.w;
    c = mix(c, _vignetteColor.rgb, _vignetteColor.a * smoothstep(min(_vignetteParams.y, 0.99), 1, outwards));
#endif
#ifdef KVD_POSTPROCESS_DITHERING
    float threshold = texelFetch(_noiseTexture, ivec2(gl_FragCoord.xy) % textureSize(_noiseTexture, 0), 0).r;
    c = Luma(c) > threshold ? _ditheringColorBright.rgb : _ditheringColorDark.rgb;
#endif
    result = vec4(c, 1);
}
#endif
