house(USES Packages/Reference)
