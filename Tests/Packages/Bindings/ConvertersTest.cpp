#include "Bindings/AsyncImage.h"
#include "Mvvm/ValueConverter.h"
#include "Text/Authored.h"
#include "Types/DateTime.h"
#include "Types/Rect.h"

#include <gtest/gtest.h>

using namespace Kvd::Mvvm;

TEST(ViewConverters, TurnWhatViewModelsHaveIntoWhatControlsShow) {
    struct Case {
        const char* converter;
        Any value, expected;
    };
    for (const auto& [converter, value, expected] : {
             Case{R"("BoolToFloatConverter")", true, 1.0f},
             {R"("BoolToFloatMappingConverter", "valueOnFalse": 0.5)", false, 0.5f},
             {R"("DateTimeNotNullConverter")", std::optional<DateTime>(), false},
             {R"("DateTimeNotNullConverter")", DateTime(), true},
             {R"("TimeSpanToFormatedStringConverter")", 61 * TimeSpan::Second, "01:01"},
             {R"("TimeSpanToFormatedStringConverter")", -5 * TimeSpan::Second, "00:00"},
             {R"("TimeSpanToFormatedStringConverter")", std::optional<TimeSpan>(), ""},
             {R"("IntValueMatchToBoolConverter", "sourceValue": 3, "invert": true)", 3, false},
             {R"("LongValueMatchToBoolConverter", "sourceValue": -1)", int64_t(-1), true},
             {R"("ObjectIsEnumValueConverter", "value": "Synchronous")", LoadingMode::Synchronous, true},
             {R"("ObjectIsEnumValueConverter", "value": "Synchronous")", LoadingMode::Asynchronous, false},
             {R"("ObjectTypeMatchToBoolConverter", "sourceType": "Rect")", Rect(), true},
             {R"("ObjectTypeMatchToBoolConverter", "sourceType": "Rect")", Vector2(), false},
             {R"("StringNullOrEmptyConverter")", " ", false},
             {R"("StringNullOrEmptyConverter", "useIsNullOrWhiteSpace": true)", " ", true},
             {R"("StringNullOrEmptyConverter", "invert": true)", String(), false},
         }) {
        const AuthoredFile file("View.json", "{ \"@type\": " + String(converter) + " }");
        const auto made = AuthoredReader(file).Read<std::unique_ptr<ValueConverter>>(file.Root());
        EXPECT_EQ(made->Convert(value, {}), expected) << converter;
    }
}
