house(USES Engine/Net Packages/Diagnostics Packages/Json Packages/Platform)
target_compile_definitions(Packages.BuildTag PRIVATE BUNDLE_VERSION="${PROJECT_VERSION}")
