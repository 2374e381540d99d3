house(USES Debug/Cheats Debug/Overlays Screens)
