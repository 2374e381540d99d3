house(USES Engine/Particles Engine/Ui)
