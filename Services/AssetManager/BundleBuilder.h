#pragma once
#include "Types/Bytes.h"
#include "Types/List.h"
#include "Types/Map.h"
#include "Types/Type.h"

namespace Kvd::AssetManager {

// How a part of the content folder becomes a bundle. Content/Bundles.json lists these.
struct BundleDefinition {
    String name;
    List<String> sets;         // that its assets belong to
    List<String> folders;      // below the content folder; a file goes to the first bundle that names its folder
    List<String> dependencies; // names of bundles defined before this one
};
DESCRIBED(BundleDefinition)

// What is put on a content server.
struct PublishedBundles {
    String resourceMapFileName;
    Map<String, Bytes> files; // the bundles, the map bundle and its integrity file, by name
};

// File names contain a digest of their content, so that a changed bundle never meets an old local copy.
PublishedBundles BuildBundles(const List<BundleDefinition>& definitions, const String& contentFolder);

} // namespace Kvd::AssetManager
