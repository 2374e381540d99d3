house(USES Engine/Scene Packages/Assets Packages/Diagnostics Packages/Portable Packages/Reference)
