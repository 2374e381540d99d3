house(USES Meta/Features/Subscriptions Services/Offerwall)
