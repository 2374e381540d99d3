house(USES Engine/Animation Engine/Particles Match/Combat)
