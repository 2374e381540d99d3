#include "Rules/Expressions/FormulaWrapper.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

TEST(Formulas, HaveValues) {
    FormulaWrapper formulas([] { return 0; });
    formulas.AddParameter("region", [] { return Decimal(7); });
    const std::pair<const char*, double> values[] = {
        {"", 0},
        {" 2.50 ", 2.5},
        {"1 + 2 * 3 - 4 / 8", 6.5},
        {"-(1 - 3) % 2 + - -1", 1},
        {"region * 1.1", 7.7},
        {"region >= 7", 1},
        {"(region != 7) + (1 < 2)", 1},
        {"min(3, 1, 2) + max(region, 9)", 10},
        {"floor(-1.5) + ceiling(1.2) + round(2.5) + abs(-1)", 3},
        {"pow(2, 10) + sqrt(2.25)", 1025.5},
        {"if(region > 5, 10, 1 / 0)", 10},
        {"if(0, if(1, nobody / 0, 1), region)", 7},
    };
    for (const auto& [formula, value] : values) {
        if (std::string_view(formula).find("nobody") != std::string_view::npos)
            EXPECT_THROW(formulas.Evaluate(StringExpression(formula)), FormatException);
        else
            EXPECT_EQ(formulas.Evaluate(StringExpression(formula)), Decimal(value)) << formula;
    }
}

TEST(Formulas, ThatMakeNoSenseAreErrorsWithTheirText) {
    FormulaWrapper formulas([] { return 0; });
    const std::string deep = std::string(200000, '(') + "1", signs = std::string(200000, '-') + "1";
    for (const std::string& formula : {std::string("1 +"), std::string("1 2"), std::string("nobody"),
             std::string("1 / (2 - 2)"), std::string("min()"), std::string("pow(1)"), std::string("print(1)"),
             std::string("1."), std::string("sqrt(-1)"), std::string("pow(10, 400)"), std::string("1 < 2 < 3"), deep}) {
        try {
            formulas.Evaluate(StringExpression(formula));
            ADD_FAILURE() << formula;
        } catch (const FormatException& error) {
            EXPECT_TRUE(error.Message().Contains(formula)) << error.what();
        }
    }
    EXPECT_EQ(formulas.Evaluate(StringExpression(signs)), 1);
}

TEST(Formulas, ReadNamedValuesWhenTheirVersionChanges) {
    int32_t version = 1, value = 5, reads = 0;
    FormulaWrapper formulas([&] { return version; });
    formulas.AddParameter("value", [&] {
        reads++;
        return Decimal(value);
    });
    const auto evaluate = [&] { return formulas.Evaluate(StringExpression("value * 2")); };
    EXPECT_EQ(evaluate(), 10);
    value = 6;
    EXPECT_EQ(evaluate(), 10);
    version++;
    EXPECT_EQ(evaluate(), 12);
    EXPECT_EQ(reads, 2);
    formulas.AddParameter("other", [&] { return Decimal(++value); });
    EXPECT_EQ(evaluate(), 12);
    EXPECT_EQ(formulas.Evaluate(StringExpression("other")), 7);
}

} // namespace Kvd::Test
