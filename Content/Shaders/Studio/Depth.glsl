// The scene as the saved depth shows it.
uniform sampler2D _depthTexture;
uniform mat4 _clipToWorldMatrix, _worldToClipMatrix;
uniform vec4 _zBufferParams, _cameraWorldPos;

// In metres along the camera's axis.
float DistanceAt(vec2 at) {
    return 1 / (_zBufferParams.x * (1 - textureLod(_depthTexture, at, 0).r) + _zBufferParams.y) / _zBufferParams.w;
}

vec3 WorldAt(vec2 at) {
    ivec2 size = textureSize(_depthTexture, 0), pixel = clamp(ivec2(at * size), ivec2(0), size - 1);
    vec4 world = _clipToWorldMatrix * vec4(vec3((pixel + 0.5) / size, texelFetch(_depthTexture, pixel, 0).r) * 2 - 1, 1);
    return world.xyz / world.w;
}

vec3 NormalAt(vec2 at) {
    vec2 size = textureSize(_depthTexture, 0), pixel = 1 / size;
    at = (floor(at * size) + 0.5) * pixel; // on an edge, rounding could take a neighbour for the pixel itself
    vec3 center = WorldAt(at), across = cross(WorldAt(at + vec2(0, pixel.y)) - center, WorldAt(at + vec2(pixel.x, 0)) - center);
    return across / (length(across) + 1e-20);
}

uniform sampler2D _noiseTexture;
uniform vec4 _noiseParams;

float NoiseAt(vec2 at) {
    return texelFetch(_noiseTexture, ivec2(fract(at * _noiseParams.xy + _noiseParams.zw) * textureSize(_noiseTexture, 0)), 0).r;
}
