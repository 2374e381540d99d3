house(USES Shell)
