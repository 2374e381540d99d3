house(USES Match/Combat Screens)
