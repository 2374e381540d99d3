house(USES GameState/Current Packages/DI Packages/Diagnostics Packages/Mvvm Packages/Portable Packages/Startup)
