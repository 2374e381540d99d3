house(TESTS CONTENT USES Engine/Synthesis Packages/SoundManager Engine/Models GameState/Records)
