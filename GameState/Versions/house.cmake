house(USES Packages/Json)
