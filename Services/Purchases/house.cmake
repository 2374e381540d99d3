house(USES Meta/Features/Subscriptions Services/OfferwallClient)
