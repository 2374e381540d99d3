house(USES Match/Hero Match/Hud Match/Modifiers Match/Presentation Match/Rooms)
