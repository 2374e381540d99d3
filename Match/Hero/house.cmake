house(USES Engine/Input Match/Combat)
