house(USES Engine/Types Engine/Text Engine/Tasks Engine/Streams Engine/Files)
