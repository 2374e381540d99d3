#include "Shaders/Common.glsl"

VARYING vec3 facing;

#ifdef VERTEX
void main() {
    facing = mat3(viewMatrix * objectMatrix) * normal;
    gl_Position = viewProjectionMatrix * objectMatrix * vec4(position, 1);
}
#else
uniform vec4 _TintColor;
uniform float whiteness; // 1 for the core, 0 for the glow around it

void main() {
    float middle = abs(normalize(facing).z);
    result = vec4(mix(_TintColor.rgb * middle * middle * 0.4, _TintColor.rgb * 0.5 + 0.6, whiteness), whiteness);
}
#endif
