house(USES Engine/Scene Meta/Rules)
