house(USES Meta/Features/PlayerLevel)
