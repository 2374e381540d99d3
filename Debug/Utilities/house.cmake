house(USES Engine/Models Engine/Particles Packages/BuildLogComparer Packages/Startup Packages/Utils)
