house(USES Engine/Files Engine/Net Packages/Diagnostics Packages/Localization LIBRARIES ssl)
