house(USES Engine/Models Engine/Particles Packages/Startup Packages/Utils)
