house(PROGRAM show-model USES Engine/Models Packages/Graphics)
add_dependencies(show-model Content)
