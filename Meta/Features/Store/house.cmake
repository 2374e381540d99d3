house(USES Meta/Features/Advertising Meta/Server)
