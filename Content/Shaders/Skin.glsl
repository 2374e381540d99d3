// For the vertex stage of a shader that draws figures. Each vertex follows one bone, whose index is its v.
#ifdef VERTEX
uniform mat4 bones[48];

void Skin(out vec3 world, out vec3 facing) {
    mat4 bone = bones[int(uv.y)];
    world = (bone * vec4(position, 1)).xyz;
    facing = mat3(bone) * normal;
    facing *= inversesqrt(dot(facing, facing) + 1e-12);
}
#endif
