house(USES Engine/Fonts Packages/Bindings Services/AssetManager Services/Environment)
