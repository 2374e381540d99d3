house(USES Engine/Particles Engine/Ui Packages/Bindings)
