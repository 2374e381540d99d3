house(USES Engine/Types Engine/Tasks)
