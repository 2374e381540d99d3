house(USES Engine/Text Engine/Files Packages/Json)
