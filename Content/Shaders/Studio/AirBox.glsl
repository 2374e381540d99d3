// Draws a box of air, whose pixel shader follows the ray from the eye to each point of its back faces.
#include "Shaders/Common.glsl"

VARYING vec3 world;
VARYING vec3 eye;

#ifdef VERTEX
void main() {
    world = (objectMatrix * vec4(position, 1)).xyz;
    eye = inverse(viewMatrix)[3].xyz;
    gl_Position = viewProjectionMatrix * vec4(world, 1);
}
#endif
