house(USES Meta/Rules Packages/RxMvvm Packages/Startup)
