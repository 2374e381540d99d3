#include "AbTesting/ABTestingHandler.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

namespace Kvd::Features::AbTesting {
namespace {

constexpr const char* Variants = R"(
    <Variant Id="default"><Data><Item Key="is" Value="default"/></Data></Variant>
    <Variant Id="A"><Data><Item Key="is" Value="A"/></Data></Variant>
    <Variant Id="B"><Data><Item Key="is" Value="B"/></Data></Variant>)";

std::string Rule(const char* key, const char* operation, const char* value, const char* from, const char* to) {
    return std::string("<Rule><Condition Key=\"") + key + "\" Operator=\"" + operation + "\" Value=\"" + value +
           "\"/><Transitions><Transition From=\"" + from + "\" To=\"" + to + "\"/></Transitions></Rule>";
}

} // namespace

// A player whose number changed would get another variant in the middle of a test.
TEST(ABTestingTest, ThePlayersNumberAndAgeChooseHisVariantInTheOrderOfTheRules) {
    const Tests::TempFolder folder;
    AbTestingStorage storage(std::make_shared<Preferences>(folder / "preferences"));
    const auto variantOf = [&](const std::string& rules) {
        const DateTime created(2026, 3, 1, 0, 0, 0, DateTimeKind::Utc);
        const std::string xml = "<AB><RandomSeed>12345</RandomSeed>" + rules + Variants + "</AB>";
        return ParseABTesting(storage, "abc", created, xml).Get("is");
    };
    const std::string number = Rule("__RandomId", "Equal", "17", "default", "A");
    const std::string age = Rule("creationTime", "Larger", "1700000000000", "A", "B");
    EXPECT_EQ(variantOf(number), "A");
    EXPECT_EQ(variantOf(number + age), "B");
    EXPECT_EQ(variantOf(age + number), "A");
    EXPECT_EQ(variantOf(Rule("__RandomId", "LessOrEqual", "16", "default", "A")), "default");
    EXPECT_EQ(variantOf(Rule("country", "Equal", "17", "default", "A")), "default");

    storage.variantOverride("B");
    EXPECT_EQ(variantOf(number), "B");
    storage.variantOverride("gone");
    EXPECT_EQ(variantOf(number), "A");
    EXPECT_EQ(storage.lastUsedVariant(), "A");
    EXPECT_EQ(storage.lastAvailableVariants().Count(), 3);
}

} // namespace Kvd::Features::AbTesting
