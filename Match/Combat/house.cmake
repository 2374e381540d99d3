house(USES Engine/Navigation Match/Core)
