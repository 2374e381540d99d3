house(USES Meta/Features/Talents)
