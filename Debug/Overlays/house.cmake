house(USES Engine/Ui Meta/Rules Packages/BuildTag)
