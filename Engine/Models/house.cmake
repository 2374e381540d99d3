house(USES Engine/Animation Engine/Physics Engine/Render)
