house(TESTS USES Engine/Synthesis Packages/SoundManager Engine/Models GameState/Records)
