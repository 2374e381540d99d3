house(USES Engine/Net GameState/Saves Meta/Rules Packages/BuildTag Packages/Crashlytics)
