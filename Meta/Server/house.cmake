house(USES Engine/Net GameState/Services Meta/Rules Packages/BuildTag Packages/Crashlytics)
