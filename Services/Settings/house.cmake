house(USES Engine/Streams GameState/Records Meta/Rules)
