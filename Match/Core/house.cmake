house(USES Engine/Ecs Engine/Physics Engine/Scene GameState/RecordHelpers Meta/Rules
    Packages/Assets Packages/Mathematics Packages/Pooling Packages/SoundManager Packages/Utils)
