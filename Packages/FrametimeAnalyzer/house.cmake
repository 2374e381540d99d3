house(USES Engine/Net Packages/Diagnostics Packages/Json)
