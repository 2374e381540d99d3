house(USES Packages/Assets Packages/QualitySettings Packages/Startup Packages/Utils Services/Settings)
