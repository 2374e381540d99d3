house(USES Packages/Startup Shell)
