// The back faces of a figure's hull, swollen by a part of the picture's height.
#include "Shaders/Common.glsl"
#include "Shaders/Skin.glsl"

#ifdef VERTEX
uniform float inkWidth;

void main() {
    vec3 world, outwards;
    Skin(world, outwards);
    vec3 seen = (viewMatrix * vec4(world, 1)).xyz;
    seen += (mat3(viewMatrix) * outwards + normalize(seen)) * inkWidth * -seen.z / projectionMatrix[1][1];
    gl_Position = projectionMatrix * vec4(seen, 1);
}
#else
uniform vec4 inkColor;

void main() { result = inkColor; }
#endif
