house(USES Engine/Render Packages/Diagnostics Packages/Json)
