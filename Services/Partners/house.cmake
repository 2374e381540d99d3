house(USES Engine/Scene Meta/Server Packages/Json Packages/Localization Packages/Platform Services/Clocks Services/Settings)
