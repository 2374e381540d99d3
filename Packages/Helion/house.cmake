house(USES Engine/Render Packages/Diagnostics)
