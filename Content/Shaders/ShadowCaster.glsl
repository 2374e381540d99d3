// Writes only depth.
#include "Shaders/Common.glsl"
#include "Shaders/Dissolve.glsl"

#ifdef VERTEX
#include "Shaders/Skin.glsl"

void main() {
    vec3 world = (objectMatrix * vec4(position, 1)).xyz, outwards;
#ifdef SKINNED
    Skin(world, outwards);
#endif
#ifdef DISSOLVE
    rest = position;
#endif
    gl_Position = viewProjectionMatrix * vec4(world, 1);
#ifdef KVD_PREVENT_SHADOW_PANCAKING
    gl_Position.z = max(gl_Position.z, -gl_Position.w); // a caster in front of the near plane still casts
#endif
}
#else
void main() {
#ifdef DISSOLVE
    if (DistanceFromHole() < 0) discard;
#endif
}
#endif
