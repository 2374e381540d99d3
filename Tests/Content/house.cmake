house(TESTS USES Engine/Models GameState/Records)
