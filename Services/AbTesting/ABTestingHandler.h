#pragma once
#include "Files/Preferences.h"
#include "Files/Xml.h"
#include "Portable/ErrorCodeException.h"
#include "Types/DateTime.h"

namespace Kvd::Features::AbTesting {

struct LoadABTestingException : Ibo::ErrorCodeException {
    enum class Type : int32_t { Other = 4, ParseXml };

    LoadABTestingException(Type type, String message, std::exception_ptr inner = nullptr)
        : ErrorCodeException(2, static_cast<int32_t>(type), std::move(message), std::move(inner)), type(type) {}

    Type type;
};

// Remembers on this device which variants there are and which one the player has.
class AbTestingStorage final {
public:
    explicit AbTestingStorage(std::shared_ptr<Preferences> preferences) : _preferences(std::move(preferences)) {}

    String lastUsedVariant() const { return _preferences->GetText("ABTestingVariantName"); }
    void lastUsedVariant(const String& id) { _preferences->SetText("ABTestingVariantName", id); }
    // A developer's choice, which is taken instead of the resolved variant.
    String variantOverride() const { return _preferences->GetText("OverrideVariantName"); }
    void variantOverride(const String& id) { _preferences->SetText("OverrideVariantName", id); }
    List<String> lastAvailableVariants() const;
    void lastAvailableVariants(const List<String>& ids);

private:
    std::shared_ptr<Preferences> _preferences;
};
using IAbTestingStorage = AbTestingStorage;

// An A/B-test document: variants with their settings, and rules that move players from one variant to another.
class AbTestingDocument {
public:
    explicit AbTestingDocument(std::string_view xml) : _root(XmlElement::Parse(xml)) {}

    List<String> GetABTestingVariantNames() const;
    Map<String, String> ReadVariables(const String& variant) const;
    // Starts in "default" and applies each rule once, in order. A player gets the same variant at every start.
    String ResolveGroup(const String& playerId, DateTime stateCreationTime) const;

private:
    // Returns the player's number in the test, from 0 to 99.
    int64_t RandomId(const String& playerId) const;

    XmlElement _root;
};

// Chooses the player's variant, remembers it, and returns its settings. Throws LoadABTestingException for a faulty
// document.
Map<String, String> ParseABTesting(
    AbTestingStorage& storage, const String& playerId, DateTime stateCreationTime, std::string_view xml);

} // namespace Kvd::Features::AbTesting
