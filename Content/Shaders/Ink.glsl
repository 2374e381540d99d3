// The back faces of a figure's hull, swollen by a part of the picture's height.
#include "Shaders/Common.glsl"
#include "Shaders/Skin.glsl"

#ifdef THROUGH_WALLS
const float Width = 3;
#else
const float Width = 1;
#endif

#ifdef VERTEX
uniform float inkWidth;

void main() {
    vec3 world, outwards;
    Skin(world, outwards);
    vec3 seen = (viewMatrix * vec4(world, 1)).xyz;
    seen += (mat3(viewMatrix) * outwards + normalize(seen)) * Width * inkWidth * -seen.z / projectionMatrix[1][1];
    gl_Position = projectionMatrix * vec4(seen, 1);
#ifdef THROUGH_WALLS
    gl_Position.z = -0.999 * gl_Position.w; // in front of everything but the figure's own fake depth
#endif
}
#else
uniform vec4 inkColor;

void main() { result = Width > 1 ? vec4(1, 0.82, 0.48, 1) : inkColor; }
#endif
