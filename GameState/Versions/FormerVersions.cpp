#include "Versions/FormerVersions.h"

#include "Versions/Steps.h"

namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

const Step* const Steps[] = {&To_1_0_0, &To_1_0_1, &To_1_1_0, &To_1_2_0, &To_1_2_1, &To_2_0_0, &To_2_1_0, &To_2_2_0,
    &To_2_2_2, &To_2_3_0, &To_2_3_2, &To_2_3_3, &To_2_4_0};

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

bool IsFormerVersion(const String& version) {
    return std::ranges::any_of(
        Steps, [&](const Step* step) { return version == step->former || version == step->version; });
}

JSON::Node Convert(JSON::Node written) {
    Save save(written["version"].Text(), written);
    for (const Step* step : Steps) {
        if (save["version"].Text() != step->former) continue;
        step->cleanUp(save);
        Passage passage(save, step->version, step->leftBehind);
        step->convert(passage);
        save = std::move(passage.now);
    }
    RemoveEmptyLists(save.root);
    return std::move(save.root);
}

} // namespace Kvd::GameStateConversionSystem::Conversion
