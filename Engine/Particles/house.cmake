house(USES Engine/Physics Engine/Render)
