house(USES Engine/Net Engine/Scene Packages/Assets Packages/Diagnostics Packages/Platform Services/Errors)
