house(USES Engine/Streams GameState/Records)
