#include "Mvvm/ValueConverter.h"
#include "Records/GameConfig.h"
#include "Rules/TimeContext.h"
#include "Support/TestTexts.h"
#include "Text/Authored.h"

#include <gtest/gtest.h>

using namespace Kvd::Mvvm;

TEST(ScreenConverters, TurnTimesTextsAndColoursIntoWhatScreensShow) {
    struct Clock : ITimeContext {
        DateTime utcTime() const override { return DateTime(2030, 1, 1); }
        void ResetValidTime() override {}
    };
    BindingContext context;
    context.Register<ITimeContext>(std::make_shared<Clock>());
    context.Register<ILocalization>(std::make_shared<Tests::TestTexts>(Map<String, String>{{"LID_DATE", "dd.MM."},
        {"LID_TIME_FORMAT_HOURS", "{h}h"}, {"LID_TIME_FORMAT_SECONDS", "{s}s"}, {"LID_PLAY", "Play"}}));
    ColorRef red, faulty;
    red.codeHex = "#F00";
    faulty.codeHex = "reddish";
    const DateTime now(2030, 1, 1);
    struct Case {
        const char* converter;
        Any value, expected;
    };
    const auto convert = [&](const char* converter, const Any& value) {
        const AuthoredFile file("View.json", "{ \"@type\": " + String(converter) + " }");
        return AuthoredReader(file).Read<std::unique_ptr<ValueConverter>>(file.Root())->Convert(value, context);
    };
    for (const auto& [converter, value, expected] : {
             Case{R"("DateTimeToTimerStringConverter")", now + 2 * TimeSpan::Hour, "2h"},
             {R"("DateTimeToTimerStringConverter")", now - TimeSpan::Hour, "0s"},
             {R"("NullableDateTimeToTimerStringConverter")", std::optional<DateTime>(), ""},
             {R"("TimeSpanToTimerStringConverter")", 5 * TimeSpan::Second, "5s"},
             {R"("DateTimeToLocalizedFormatStringConverter", "formatLid": "LID_DATE")", now, "01.01."},
             {R"("AbbreviatedNumberConverter")", int64_t(12'345), "12345"},
             {R"("AbbreviatedNumberConverter")", int64_t(1'234'567), "1.23M"},
             {R"("StringLidConverter")", "LID_PLAY", "Play"},
             {R"("LidToLocalizedStringConverter")", LocalizedStringId("LID_STOP"), "LID_STOP"},
             {R"("ColorRefToColorConverter")", Ref<ColorRef>(&red), Color{1, 0, 0}},
             {R"("ColorRefToColorConverter")", Ref<ColorRef>(), Color{1, 1, 1}},
         })
        EXPECT_EQ(convert(converter, value), expected) << converter;
    EXPECT_THROW(convert(R"("ColorRefToColorConverter")", Ref<ColorRef>(&faulty)), InvalidDataException);
}
