house(USES Engine/Types LIBRARIES SDL2 wayland-client ALONE WaylandPointer.cpp)
