house(USES Engine/Scene Engine/Input LIBRARIES SDL2 SDL2_image X11 epoxy ALONE XConnection.cpp)
