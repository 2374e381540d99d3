house(USES Engine/Audio Packages/Assets Packages/Diagnostics Services/Settings)
