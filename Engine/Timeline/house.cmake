house(USES Engine/Animation Engine/Cameras)
