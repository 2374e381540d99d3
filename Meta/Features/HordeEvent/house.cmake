house(USES Meta/Features/Leaderboards Meta/Features/Regions Meta/Features/Store)
