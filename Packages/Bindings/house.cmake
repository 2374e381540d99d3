house(USES Engine/Animation Engine/Particles Engine/Ui Packages/Localization Packages/Mvvm Packages/Pooling
    Packages/SoundManager)
