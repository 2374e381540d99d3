house(USES Engine/Types)
