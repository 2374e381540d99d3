house(USES Meta/Features/Regions)
