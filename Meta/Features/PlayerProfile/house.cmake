house(USES Meta/Features/PlayerLevel Meta/Server)
