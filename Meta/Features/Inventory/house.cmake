house(USES Meta/Features/Armory)
