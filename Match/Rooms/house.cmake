house(USES Engine/Particles Match/Bots)
