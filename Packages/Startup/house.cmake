house(USES Engine/Text Engine/Tasks Packages/DI)
