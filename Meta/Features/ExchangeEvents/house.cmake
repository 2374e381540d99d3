house(USES Meta/Features/Quests)
