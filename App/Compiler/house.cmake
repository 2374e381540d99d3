house(PROGRAM content-compiler USES GameState/Records)
