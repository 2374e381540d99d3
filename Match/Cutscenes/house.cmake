house(USES Engine/Timeline Match/Hud Match/Presentation Packages/Crashlytics)
