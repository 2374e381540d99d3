house(USES Engine/Tasks Engine/Files)
