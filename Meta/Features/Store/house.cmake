house(USES Engine/Files Meta/Features/Advertising Meta/Features/Inventory Meta/Server)
