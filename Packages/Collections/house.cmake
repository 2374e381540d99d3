house(USES Engine/Text)
