house(USES Meta/Features/Equipment Meta/Server)
