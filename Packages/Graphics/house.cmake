house(USES Engine/Render Packages/Helion)
