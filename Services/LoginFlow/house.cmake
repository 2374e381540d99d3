house(USES Meta/Server Services/Clocks)
