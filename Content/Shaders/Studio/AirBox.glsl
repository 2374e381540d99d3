// Draws a box of air, whose pixel shader follows the ray from the eye to each point of its back faces. With AIR it is
// drawn at half the size of the picture.
#include "Shaders/Common.glsl"

VARYING vec3 world;
VARYING vec3 eye;

#ifdef VERTEX
void main() {
    world = (objectMatrix * vec4(position, 1)).xyz;
    eye = inverse(viewMatrix)[3].xyz;
    gl_Position = viewProjectionMatrix * vec4(world, 1);
}
#else
uniform sampler2D _savedDepthMap;

// The pixel of the saved depth.
ivec2 SeenPixel() {
#ifdef AIR
    return ivec2(gl_FragCoord.xy) * 2;
#else
    return ivec2(gl_FragCoord.xy);
#endif
}
#endif
