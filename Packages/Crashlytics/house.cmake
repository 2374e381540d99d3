house(USES Packages/DI Packages/Diagnostics Packages/Json Packages/Platform)
