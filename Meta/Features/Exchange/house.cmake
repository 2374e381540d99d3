house(USES Meta/Rules)
