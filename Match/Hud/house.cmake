house(USES Match/Hero Screens)
