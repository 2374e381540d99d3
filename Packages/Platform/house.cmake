house(USES Engine/Scene)
