/*
 * Picks a player's variant from an A/B testing document in XML and returns its variables.
 * ParseABTesting leads: it stores the variant ids, takes the override if the document has it or
 * else asks ResolveGroup, and reads the settings of the result. ResolveGroup checks conditions on
 * a random number or the creation time. That number comes from the document's seed and the player
 * id alone, so a player keeps it while both stay the same.
 */
#include "AbTesting/ABTestingHandler.h"

#include "Diagnostics/Log.h"
#include "Json/JSONCodec.h"
#include "Rules/Numbers/RandomHelper.h"
#include "Text/Parse.h"
#include "Types/DescribeValues.h"
#include "Types/Utf8.h"

namespace Kvd::Features::AbTesting {

constexpr const char* AvailableVariantsKey = "LastAvailableVariantsName";

List<String> AbTestingStorage::lastAvailableVariants() const {
    const String json = _preferences->GetText(AvailableVariantsKey);
    // Nothing stored means no variants; an empty text would not decode as JSON.
    return json.IsNullOrEmpty() ? List<String>() : JSON::JSONCodec().Decode<List<String>>(json);
}

void AbTestingStorage::lastAvailableVariants(const List<String>& ids) {
    _preferences->SetText(AvailableVariantsKey, JSON::JSONCodec().Encode(ids));
}

static String Required(const XmlElement& element, const char* attribute) {
    const String value = element.Attribute(attribute);
    if (value.IsNull()) throw FormatException(element.Name() + " lacks the attribute " + attribute + ".");
    return value;
}

// The player's number stands on the left: "Less" with the value 50 is met by 49 but not by 50.
static bool IsMet(const XmlElement& condition, int64_t compared) {
    const String operation = Required(condition, "Operator");
    const auto value = Parse<int64_t>(Required(condition, "Value"));
    if (operation == "Less") return compared < value;
    if (operation == "Larger") return compared > value;
    if (operation == "Equal") return compared == value;
    if (operation == "LessOrEqual") return compared <= value;
    if (operation == "LargerOrEqual") return compared >= value;
    throw FormatException("There is no operator " + operation + ".");
}

static int32_t HashOf(const String& playerId) {
    const std::u16string units = Utf8::ToUtf16(playerId);
    uint32_t hashes[] = {5381, 5381};
    // Even and odd positions feed separate hashes, and a zero unit ends the text. For "a" the
    // first becomes 5381 * 33 ^ 97 = 177604 and the second stays 5381. Unsigned numbers make
    // overflow wrap. A change here would move players to other groups.
    for (size_t i = 0; i < units.size() && units[i] != 0; i++) hashes[i % 2] = hashes[i % 2] * 33 ^ units[i];
    return static_cast<int32_t>(hashes[0] + hashes[1] * 1566083941);
}

int64_t AbTestingDocument::RandomId(const String& playerId) const {
    const List<XmlElement> seeds = _root.Select("//RandomSeed");
    if (seeds.IsEmpty()) throw FormatException("ABTesting use randomId condition that requires RandomSeed attribute");
    using Arithmetics::Rules::RandomHelper;
    // Only the first seed in the document counts.
    return RandomHelper::Range(0, 100, RandomHelper::CombineSeed(Parse<int32_t>(seeds[0].Text()), HashOf(playerId)));
}

String AbTestingDocument::ResolveGroup(const String& playerId, DateTime stateCreationTime) const {
    // A met condition moves the player only if he is in its From group, so order matters. With
    // default to A and then A to B, both met, he ends in B; the other way round he ends in A.
    String group = "default";
    for (const XmlElement& condition : _root.Select("//Condition")) {
        const String key = Required(condition, "Key");
        // Skipped before the rest is read, so a condition with another key can't fail for its
        // operator or transition.
        if (key != "__RandomId" && key != "creationTime") continue;
        const bool isMet =
            IsMet(condition, key == "__RandomId" ? RandomId(playerId) : stateCreationTime.UnixMilliseconds());
        // Read even if the condition isn't met, so a rule without a transition fails for all
        // players alike. Only the first transition is used.
        const List<XmlElement> transitions = condition.Select("../Transitions/Transition");
        if (transitions.IsEmpty()) throw FormatException("A rule has no transition.");
        const String from = Required(transitions[0], "From"), to = Required(transitions[0], "To");
        if (isMet && from == group) group = to;
    }
    return group;
}

List<String> AbTestingDocument::GetABTestingVariantNames() const {
    List<String> ids;
    for (const XmlElement& variant : _root.Select("//Variant[@Id]")) ids.Add(variant.Attribute("Id"));
    return ids;
}

Map<String, String> AbTestingDocument::ReadVariables(const String& id) const {
    Map<String, String> variables;
    for (const XmlElement& variant : _root.Select("//Variant")) {
        // The search goes on after a match, so variants that share an id add to the same map.
        if (variant.Attribute("Id") != id) continue;
        for (const XmlElement& setting : variant.Select("Data/*")) {
            // If just one of the two is missing, Required reports it by name.
            if (setting.Attribute("Key").IsNull() && setting.Attribute("Value").IsNull())
                throw FormatException("No data in attributes");
            variables.Add(Required(setting, "Key"), Required(setting, "Value"));
        }
    }
    // An id that no variant has ends here too, for instance "default" in a document without such a
    // variant.
    if (variables.IsEmpty()) throw FormatException("No keys in variant");
    return variables;
}

Map<String, String> ParseABTesting(
    AbTestingStorage& storage, const String& playerId, DateTime stateCreationTime, std::string_view xml) {
    try {
        const AbTestingDocument document(xml);
        const List<String> variants = document.GetABTestingVariantNames();
        // Stored before a variant is chosen, so the list is kept even if a later step throws.
        storage.lastAvailableVariants(variants);
        String variant = storage.variantOverride();
        // An override that this document doesn't contain is ignored, and the player gets his
        // group.
        if (variant.IsNullOrEmpty() || !variants.Contains(variant))
            variant = document.ResolveGroup(playerId, stateCreationTime);
        storage.lastUsedVariant(variant);
        return document.ReadVariables(variant);
    } catch (const Exception& error) {
        LOG_AS(AppLogger, Error, "Failed parse abtesting: {0}", xml);
        // Callers get one type for failures of parsing, choosing and reading, with the original
        // exception inside.
        throw LoadABTestingException(LoadABTestingException::Type::ParseXml, error.Message(), std::current_exception());
    }
}

} // namespace Kvd::Features::AbTesting
