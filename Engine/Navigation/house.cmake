house(USES Engine/Render LIBRARIES Detour Recast)
