house(USES Match/Cutscenes Match/Hero Match/Hud Match/Modifiers Match/Presentation Match/Rooms)
