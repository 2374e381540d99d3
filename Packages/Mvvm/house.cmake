house(USES Engine/Text Engine/Streams)
