#include "Mvvm/Command.h"
#include "Mvvm/ValueConverter.h"
#include "Text/Authored.h"
#include "Types/Decimal.h"
#include "Types/Rect.h"

#include <gtest/gtest.h>

using namespace Kvd::Mvvm;

namespace {

enum class Rarity : uint8_t { Common, Epic = 200 };
DESCRIBED(Rarity)
DESCRIBE(Rarity, VALUES(Common, Epic))

} // namespace

TEST(Conversion, TurnsNumbersAndTextsIntoEachOther) {
    const float infinity = INFINITY;
    struct Case {
        Any value, expected;
    };
    for (const auto& [value, expected] : {
             Case{300, uint8_t(44)},
             {-1, uint32_t(-1)},
             {uint16_t(65535), int16_t(-1)},
             {2.9, 2},
             {-2.9f, -2},
             {3e9, 2147483647},
             {double(infinity), std::numeric_limits<int32_t>::min()},
             {double(NAN), 0},
             {5, 5.0f},
             {0.1f, Decimal(0.1)},
             {-5, "-5"},
             {" 42 ", 42},
             {"4.2", 4.2},
             {"", 0},
             {String(), int64_t(0)},
             {true, "True"},
             {Rarity::Epic, 200},
             {Rarity::Epic, int8_t(-56)},
             {Rarity::Epic, "Epic"},
             {Rect(), "Engine.Rect"},
             {5, std::optional(5)},
             {std::optional(5), int64_t(5)},
             {std::optional<int32_t>(), String()},
         })
        EXPECT_EQ(Convert(value, expected.GetType()), expected) << expected.GetType().name.View();

    EXPECT_THROW(Convert<int32_t>("4.2"), FormatException);
    EXPECT_THROW(Convert<int32_t>("-"), FormatException);
    EXPECT_THROW(Convert<Decimal>(NAN), OverflowException);
    EXPECT_THROW(Convert<int32_t>(std::optional<int32_t>()), NullReferenceException);
    try {
        Convert<Rect>(5);
        FAIL();
    } catch (const InvalidCastException& error) {
        EXPECT_EQ(error.Message(), "Cannot cast `Int32` to `Engine.Rect`");
    }
}

TEST(Conversion, TurnsCommandsIntoWhatControlsCall) {
    int calls = 0;
    const auto command = std::make_shared<Command>([&] { calls++; }, [] { return false; });
    const auto value = Convert<CommandValue>(command);
    EXPECT_FALSE(value.CanExecute());
    value.Execute();
    Convert<ActionValue>(command).Invoke();
    Convert<CommandValue>(Convert<ActionValue>(command)).Execute();
    EXPECT_EQ(calls, 3);
    EXPECT_EQ(Convert<CommandValue>(std::shared_ptr<Command>()), CommandValue());
    EXPECT_FALSE(Convert<ActionValue>(std::shared_ptr<Command>()));

    std::weak_ptr<Command> alive;
    std::shared_ptr<ICommand> base;
    {
        const auto other = std::make_shared<Command>(nullptr);
        base = Convert<std::shared_ptr<ICommand>>(other);
        alive = other;
    }
    EXPECT_EQ(base, alive.lock());
    EXPECT_THROW(Convert<std::shared_ptr<ValueConverter>>(command), InvalidCastException);
}

TEST(ValueConverter, IsWrittenInViews) {
    const AuthoredFile file("View.json", R"([
        { "@type": "StackConverter", "converters": [
            { "@type": "ObjectIsNullConverter" },
            { "@type": "InvertBooleanConverter" },
            { "@type": "BoolToStringMappingConverter", "valueOnTrue": "some", "valueOnFalse": "none" } ] },
        { "@type": "StringFormatConverter", "formatString": "{0:F2} m" },
        { "@type": "StackConverter", "converters": [ { "@type": "InvertBooleanConverter" } ] },
        { "@type": "HtmlStringToColorConverter" },
        { "@type": "StackConverter", "converters": [ null ] },
        { "@type": "StringFormatConverter" }
    ])");
    const auto converters = AuthoredReader(file).Read<List<std::unique_ptr<ValueConverter>>>(file.Root());
    const BindingContext context;
    EXPECT_EQ(converters[0]->Convert(String(), context), "none");
    EXPECT_EQ(converters[0]->Convert(0, context), "some");
    EXPECT_FALSE(converters[0]->canConvertBackward());
    EXPECT_THROW(converters[0]->ConvertBack("some", context), InvalidOperationException);
    EXPECT_EQ(converters[1]->Convert(3.14159, context), "3.14 m");
    EXPECT_EQ(converters[1]->Convert(std::optional<double>(), context), " m");
    EXPECT_TRUE(converters[2]->canConvertBackward());
    EXPECT_EQ(converters[2]->ConvertBack(true, context), false);
    EXPECT_EQ(converters[3]->Convert("#FF0000", context), Color(1, 0, 0, 1));
    EXPECT_EQ(converters[3]->Convert("a red one", context), Color(1, 1, 1, 1));
    EXPECT_THROW(converters[4]->Convert(true, context), NullReferenceException);
    EXPECT_THROW(converters[5]->Convert(true, context), ArgumentNullException);
}

TEST(BindingContext, FindsServicesAndViewModelsAround) {
    int made = 0;
    BindingContext root;
    root.Register<int>([&] { return std::make_shared<int>(++made); });
    const auto screen = std::make_shared<Command>(nullptr);
    BindingContext view(root, screen), item(view, std::make_shared<StackConverter>());
    EXPECT_EQ(item.Get<int>(), view.Get<int>());
    EXPECT_EQ(made, 1);
    EXPECT_EQ(item.Get<float>(), nullptr);
    view.Register(std::make_shared<int>(7));
    EXPECT_EQ(*item.Get<int>(), 7);
    EXPECT_EQ(*root.Get<int>(), 1);
    EXPECT_EQ(item.GetParent<ICommand>(), screen);
    EXPECT_EQ(view.GetParent<ValueConverter>(), nullptr);
}
