// For the vertex stage of a shader that draws figures. Each vertex follows one bone, whose index is its v.
#ifdef VERTEX
uniform mat4 bones[48];
#ifdef BLEND_SHAPES
layout(location = 4) in mat4x3 blendShapes;
uniform vec4 blendShapeWeights;
#endif

void Skin(out vec3 world, out vec3 facing) {
    mat4 bone = bones[int(uv.y)];
    vec3 rest = position;
#ifdef BLEND_SHAPES
    rest += blendShapes * blendShapeWeights;
#endif
    world = (bone * vec4(rest, 1)).xyz;
    facing = mat3(bone) * normal;
    facing *= inversesqrt(dot(facing, facing) + 1e-12);
}
#endif
