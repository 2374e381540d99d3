house(USES Engine/Types LIBRARIES SDL2)
