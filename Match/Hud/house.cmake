house(USES Match/Hero Match/Rooms Screens)
