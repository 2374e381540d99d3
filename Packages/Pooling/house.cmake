house(USES Engine/Scene Packages/Diagnostics)
