house(USES Meta/Features/Store)
