house(USES Match/Bots)
