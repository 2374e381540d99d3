// Claims the nearest depth for a figure and leaves the colours alone, so that its outline stays outside it.
#include "Shaders/Common.glsl"
#include "Shaders/Skin.glsl"

#ifdef VERTEX
void main() {
    vec3 world, outwards;
    Skin(world, outwards);
    gl_Position = viewProjectionMatrix * vec4(world, 1);
    gl_Position.z = -0.9999 * gl_Position.w;
}
#else
void main() { result = vec4(0); }
#endif
