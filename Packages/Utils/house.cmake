house(USES Engine/Animation Engine/Audio Engine/Particles Engine/Ui Packages/Assets Packages/Diagnostics
    Packages/Mathematics)
