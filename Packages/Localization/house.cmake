house(USES Engine/Scene Packages/Reference)
