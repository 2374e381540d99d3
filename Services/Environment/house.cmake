house(USES Meta/Server Packages/Localization Services/Downloads Services/Errors Services/ReferenceFactory)
