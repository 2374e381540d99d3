#include "Shaders/Common.glsl"

VARYING vec2 place;

#ifdef VERTEX
void main() {
    place = uv;
    gl_Position = viewProjectionMatrix * objectMatrix * vec4(position, 1);
}
#else
uniform sampler2D _Tattoo;

void main() {
    vec4 picture = texture(_Tattoo, place);
    result = vec4(picture.rgb * picture.a, picture.a);
}
#endif
