house(USES GameState/Versions)
