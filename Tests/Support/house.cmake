house(USES Engine/Files Engine/Net Packages/Localization LIBRARIES ssl)
