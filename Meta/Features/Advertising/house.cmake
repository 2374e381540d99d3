house(USES Meta/Features/PersistentToken)
