#include "Versions/FormerVersions.h"

#include "Versions/Steps.h"

namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

// A save does not tell whether such a list was there; a new record has what is right.
void RemoveEmptyLists(Node& node) {
    if (node.Is<NodeList>())
        for (Node& item : node.Items()) RemoveEmptyLists(item);
    if (!node.Is<NodeMap>()) return;
    RemoveIf(node.Members(),
        [](const String&, const Node& value) { return value.Is<NodeList>() && value.Items().IsEmpty(); });
    for (auto& [name, value] : node.Members()) RemoveEmptyLists(value);
}

} // namespace

const List<String>& FormerVersions() {
    static const List<String> versions = [] {
        List<String> former{"0.7.0"};
        for (const Step* step : Steps) former.Add(step->version);
        former.RemoveAt(former.Count() - 1); // today's
        return former;
    }();
    return versions;
}

JSON::Node Convert(JSON::Node written) {
    const String version = written["version"].Text();
    Save save(version, written);
    for (size_t i = FormerVersions().IndexOf(version); i < std::size(Steps); i++) {
        Steps[i]->cleanUp(save);
        Migration migration(save, Steps[i]->version, Steps[i]->leftBehind, Steps[i]->renamed);
        Steps[i]->convert(migration);
        save = std::move(migration.now);
    }
    RemoveEmptyLists(save.root);
    return std::move(save.root);
}

} // namespace Kvd::GameStateConversionSystem::Conversion
