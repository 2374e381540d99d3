house(USES Engine/Cameras Engine/Models GameState/RecordHelpers Meta/Features/* Packages/RxMvvm Packages/UiExt Packages/Utils Services/*)
