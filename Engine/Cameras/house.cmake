house(USES Engine/Input Engine/Render)
