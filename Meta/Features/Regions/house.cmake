house(USES Meta/Features/Equipment Meta/Features/GameplayStatistics Meta/Features/Tutorial)
