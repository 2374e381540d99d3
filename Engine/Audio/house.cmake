house(USES Engine/Scene LIBRARIES SDL2 sndfile)
