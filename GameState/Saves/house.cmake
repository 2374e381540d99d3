house(USES GameState/Current GameState/Versions Packages/Diagnostics)
