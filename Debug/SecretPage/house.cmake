house(USES Screens)
