house(USES Engine/Audio)
