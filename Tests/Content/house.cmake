house(TESTS USES GameState/Records)
