house(USES Engine/Net Packages/Diagnostics Packages/Json Packages/Platform)
set_source_files_properties(${folder}/BuildInfo.cpp PROPERTIES COMPILE_DEFINITIONS BUNDLE_VERSION="${PROJECT_VERSION}")
