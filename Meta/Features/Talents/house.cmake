house(USES Meta/Features/Heroes)
