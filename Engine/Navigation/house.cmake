house(USES Engine/Physics Engine/Render LIBRARIES Detour Recast)
