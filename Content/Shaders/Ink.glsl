// The back faces of a figure's hull, swollen by a part of the picture's height.
#include "Shaders/Common.glsl"
#include "Shaders/Skin.glsl"

#ifdef THROUGH_WALLS
const float Width = 2;
#else
const float Width = 1;
#endif

VARYING float fog;

#ifdef VERTEX
uniform float inkWidth;
uniform vec4 keyLight; // as for the figure

void main() {
    vec3 world, outwards;
    Skin(world, outwards);
    vec3 seen = (viewMatrix * vec4(world, 1)).xyz;
    fog = FogOnFigure(seen, 0) * keyLight.a;
    seen += (mat3(viewMatrix) * outwards + normalize(seen)) * Width * inkWidth * -seen.z / projectionMatrix[1][1];
#ifdef THROUGH_WALLS
    // Nearer to the eye at the same place of the picture, or the floor before the feet would count as a wall.
    seen *= clamp(1 - 0.4 / -seen.z + 0.004 * seen.z, 0.5, 1);
#endif
    gl_Position = projectionMatrix * vec4(seen, 1);
}
#else
uniform vec4 inkColor, outlineColor;

void main() { result = Width > 1 ? outlineColor : vec4(mix(inkColor.rgb, fogColor.rgb, fog), inkColor.a); }
#endif
