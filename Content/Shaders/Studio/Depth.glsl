// The scene as the saved depth shows it.
uniform sampler2D _depthTexture;
uniform mat4 _clipToWorldMatrix, _worldToClipMatrix;
uniform vec4 _zBufferParams, _cameraWorldPos;

// In metres along the camera's axis.
float DistanceAt(vec2 at) {
    return 1 / (_zBufferParams.x * (1 - textureLod(_depthTexture, at, 0).r) + _zBufferParams.y) / _zBufferParams.w;
}

float StoredAt(ivec2 pixel) {
    return texelFetch(_depthTexture, clamp(pixel, ivec2(0), textureSize(_depthTexture, 0) - 1), 0).r;
}

vec3 WorldOf(ivec2 pixel) {
    vec2 place = (pixel + 0.5) / textureSize(_depthTexture, 0);
    vec4 world = _clipToWorldMatrix * vec4(vec3(place, StoredAt(pixel)) * 2 - 1, 1);
    return world.xyz / world.w;
}

// On an edge, rounding could take a neighbour for the pixel itself, so all below is about whole pixels.
ivec2 PixelAt(vec2 at) {
    ivec2 size = textureSize(_depthTexture, 0);
    return clamp(ivec2(at * size), ivec2(0), size - 1);
}

vec3 WorldAt(vec2 at) { return WorldOf(PixelAt(at)); }

// The way to a neighbour on the same surface, ahead or behind: across the edge of something thin, the normal would tilt.
// Along a plane, the stored depths lie on a straight line.
vec3 WayAlong(ivec2 pixel, ivec2 next) {
    float own = StoredAt(pixel), ahead = 2 * StoredAt(pixel + next) - StoredAt(pixel + next * 2) - own,
          behind = 2 * StoredAt(pixel - next) - StoredAt(pixel - next * 2) - own;
    return abs(ahead) <= abs(behind) ? WorldOf(pixel + next) - WorldOf(pixel) : WorldOf(pixel) - WorldOf(pixel - next);
}

vec3 NormalAt(vec2 at) {
    ivec2 pixel = PixelAt(at);
    vec3 across = cross(WayAlong(pixel, ivec2(0, 1)), WayAlong(pixel, ivec2(1, 0)));
    return across / (length(across) + 1e-20);
}

uniform sampler2D _noiseTexture;
uniform vec4 _noiseParams;

float NoiseAt(vec2 at) {
    return texelFetch(_noiseTexture, ivec2(fract(at * _noiseParams.xy + _noiseParams.zw) * textureSize(_noiseTexture, 0)), 0).r;
}
