house(USES Engine/Types Engine/Streams)
