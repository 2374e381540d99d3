house(USES Engine/Animation Match/Combat)
