house(USES Packages/Json Services/Downloads)
