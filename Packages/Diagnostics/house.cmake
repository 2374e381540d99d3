house(USES Engine/Scene Engine/Files)
