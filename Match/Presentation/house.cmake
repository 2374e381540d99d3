house(USES Engine/Cameras Engine/Models Engine/Particles Match/Combat Packages/Graphics Packages/SpringBone Shell)
