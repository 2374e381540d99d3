// Moves the depth of a figure's pixels to the far end and leaves the colours alone, so that no part of its outline is
// drawn within it.
#include "Shaders/Common.glsl"
#include "Shaders/Skin.glsl"

#ifdef VERTEX
void main() {
    vec3 world, outwards;
    Skin(world, outwards);
    gl_Position = viewProjectionMatrix * vec4(world, 1);
    gl_Position.z = 0.99999 * gl_Position.w;
}
#else
void main() { result = vec4(0); }
#endif
