house(PROGRAM asset-lister USES Engine/Files Packages/BuildLogComparer)
