house(USES Engine/Streams Packages/Portable)
