house(USES Engine/Animation Engine/Audio Engine/Particles Match/Combat Shell)
