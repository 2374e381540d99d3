house(USES Engine/Animation Engine/Audio Engine/Particles Packages/Assets Packages/Diagnostics Packages/Mathematics)
