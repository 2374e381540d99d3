house(USES Engine/Audio Packages/Diagnostics)
