house(USES Packages/Assets Packages/QualitySettings Packages/Startup Packages/UiExt Packages/Utils Services/Settings)
