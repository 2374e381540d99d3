// A body burns away in holes that grow. Its shadow gets the same ones.
#ifdef DISSOLVE
VARYING vec3 rest; // the place in the rest pose
#ifndef VERTEX
uniform vec4 dissolve; // a colour and an amount

// Returns less than 0 where a hole is, and more the farther from one.
float DistanceFromHole() {
    vec3 waves = sin(rest * 11 + sin(rest.yzx * 7) * 1.7);
    return (waves.x + waves.y + waves.z) / 6 + 0.5 - dissolve.a;
}
#endif
#endif
