house(PROGRAM show-model CONTENT USES Engine/Models Packages/Graphics)
