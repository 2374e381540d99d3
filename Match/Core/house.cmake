house(USES Engine/Animation Engine/Ecs Engine/Models Engine/Physics Engine/Scene GameState/RecordHelpers Meta/Rules
    Packages/Assets Packages/Graphics Packages/Mathematics Packages/Pooling Packages/SoundManager Packages/Utils)
