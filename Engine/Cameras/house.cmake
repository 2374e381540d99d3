house(USES Engine/Render)
