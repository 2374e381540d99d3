#pragma once
#include "Localization/Localization.h"
#include "Records/Modifiers.h"

namespace Kvd::Settings::Presentation {

// A text whose placeholders take the parameters of modifiers. Views show it as "{path|ModifiersDescription}".
struct ModifiersDescriptionData {
    LocalizedStringId lidDescription;
    const List<Ref<ModifierRef>>* modifierRefs = nullptr; // of a record; compared by identity

    // The description itself, to which the view of a list item binds.
    const ModifiersDescriptionData& value() const { return *this; }
    String GenerateDescription(const ILocalization& localization) const;

    friend bool operator==(const ModifiersDescriptionData&, const ModifiersDescriptionData&) = default;
};
DESCRIBED(ModifiersDescriptionData)

} // namespace Kvd::Settings::Presentation

using Kvd::Settings::Presentation::ModifiersDescriptionData;
