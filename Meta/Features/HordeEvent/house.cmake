house(USES Meta/Server)
