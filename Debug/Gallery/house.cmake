house(USES Packages/RxMvvm Packages/UiExt)
