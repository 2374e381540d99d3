house(USES GameState/RecordHelpers Meta/Features/* Packages/RxMvvm Packages/UiExt Packages/Utils Services/*)
