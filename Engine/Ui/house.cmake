house(USES Engine/Input Engine/Fonts)
