#include "Shaders/Common.glsl"

VARYING vec4 paint; // an alpha of 0 adds light, 1 covers
VARYING vec2 place;

#ifdef VERTEX
void main() {
    paint = color;
    place = uv;
    gl_Position = viewProjectionMatrix * vec4(position, 1);
}
#else
uniform sampler2D picture;

void main() { result = paint * texture(picture, place).a; }
#endif
