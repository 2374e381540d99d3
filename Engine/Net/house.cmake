house(USES Engine/Types Engine/Tasks LIBRARIES curl)
