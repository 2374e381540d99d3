house(USES Meta/Features/Offerwall Services/Partners)
