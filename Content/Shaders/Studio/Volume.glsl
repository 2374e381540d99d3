// A figure as glowing mist. Its front faces leave their depth; its back faces add light by the way between the two.
#include "Shaders/Common.glsl"
#include "Shaders/Skin.glsl"

VARYING vec3 paint;
VARYING vec4 clip;

#ifdef VERTEX
void main() {
    vec3 world, outwards;
    Skin(world, outwards);
    paint = color.rgb;
    gl_Position = clip = viewProjectionMatrix * vec4(world, 1);
}
#else
uniform sampler2D _volumetricDepthMap;
uniform vec4 _zBufferParams;
uniform float density; // of each metre

void main() {
    result = vec4(0);
#ifdef BACK
    float depth = texture(_volumetricDepthMap, clip.xy / clip.w * 0.5 + 0.5).r;
    float front = depth < 1 ? 1 / (_zBufferParams.x * (1 - depth) + _zBufferParams.y) / _zBufferParams.w : 0;
    result.rgb = paint * (1 - exp(-max(clip.w - front, 0) * density));
#endif
}
#endif
