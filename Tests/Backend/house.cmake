house(USES Services/AssetManager Services/ReferenceFactory Tests/TestGame)
