/*
 * Writes a stat's new value with its coloured difference and draws both as a bar. Show stores the
 * stat, sets the colours and the text, then calls UpdateBar. A change of the rectangle calls
 * UpdateBar alone, so the bar follows the size with the stored stat.
 */
#include "Shell/WeaponStats/StatComparisonView.h"

#include "Scene/SceneObject.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Gameplay::HUD {

DESCRIBE(StatComparisonView,
    BASE(Component) FIELDS(statValue, colorDefault, colorPositive, colorNegative, valuesDefaultFmt, valuesMixedFmt)
        FIELDS(valueDefaultPositiveFmt, valueDefaultNegativeFmt, diffValueDefaultPositiveFmt,
            diffValueDefaultNegativeFmt) FIELDS(barMinValueNormalized, barContainer, barCurrentProgress,
            barPositiveProgress, barNegativeProgress, barEdge))

static String ToHexDigits(Color color) {
    const Color32 bytes = color;
    return Format("{0:X2}{1:X2}{2:X2}{3:X2}", int32_t(bytes.r), int32_t(bytes.g), int32_t(bytes.b), int32_t(bytes.a));
}

void StatComparisonView::Show(const StatComparison& stat) {
    constexpr double nearValueError = 0.01;
    // Stores the new stat and compares the previous one with it, so an equal stat causes no
    // redraw. The first call finds an empty optional and goes on.
    if (std::exchange(_stat, stat) == stat) return;
    // For an inversed stat a rise is a loss, so the part that extends the bar takes the negative
    // colour.
    const Color &more = stat.inversed ? colorNegative : colorPositive,
                &less = stat.inversed ? colorPositive : colorNegative;
    barPositiveProgress->color(more);
    barNegativeProgress->color(less);
    const double difference = stat.newValue - stat.currentValue;
    statValue->text((std::abs(difference) < nearValueError ? valuesDefaultFmt : valuesMixedFmt)
            .Replace("{value_current}", GetValueString(stat.newValue, false))
            .Replace("{color_current}", ToHexDigits(colorDefault))
            .Replace("{value_diff}", GetValueString(difference, true))
            .Replace("{color_diff}", ToHexDigits(difference >= 0 ? more : less)));
    UpdateBar();
}

String StatComparisonView::GetValueString(double value, bool isDifference) const {
    if (!std::isfinite(value)) return "0";
    // With a digitsCount of 1, 2.34 becomes 23.4, then 23, then 2.3. The sign is dropped here and
    // left to the format chosen below.
    const double scale = std::pow(10.0, _stat->digitsCount);
    const String number = Format(_stat->format, std::nearbyint(std::abs(value) * scale) / scale);
    const bool isPositive = (value >= 0) != _stat->inversed;
    if (isDifference) return Format(isPositive ? diffValueDefaultPositiveFmt : diffValueDefaultNegativeFmt, number);
    return Format(isPositive ? valueDefaultPositiveFmt : valueDefaultNegativeFmt, number);
}

void StatComparisonView::UpdateBar() const {
    if (!_stat || barContainer->Size().x < 0.001f) return;
    const float least = barContainer->Size().x * barMinValueNormalized, room = barContainer->Size().x - least;
    const double range = _stat->maxValue - _stat->minValue;
    const auto widthOf = [&](double amount) { return range == 0 ? 0 : room * static_cast<float>(amount / range); };
    // At a width of 200 and a lowest share of 0.1, least is 20 and room is 180. For a stat from 0
    // to 100, a current value of 50 then gives 110, and a new value of 70 adds 36.
    const float current = std::clamp(least + widthOf(_stat->currentValue - _stat->minValue), 0.f, room);
    const float difference = std::clamp(widthOf(_stat->newValue - _stat->currentValue), -current, room - current);
    barCurrentProgress->SetInsetAndSizeFromParentEdge(RectEdge::Left, 0, current);
    barPositiveProgress->Object().activeSelf(difference > 0.001f * room);
    barNegativeProgress->Object().activeSelf(difference < -0.001f * room);
    // A loss starts before the end of the current bar: with a difference of -36 at 110, its part
    // covers 74 to 110.
    for (const Handle<Image>& part : {barPositiveProgress, barNegativeProgress})
        part->GetRect().SetInsetAndSizeFromParentEdge(
            RectEdge::Left, current + std::min(difference, 0.f), std::abs(difference));
    if (barEdge) barEdge->anchoredPosition({current, barEdge->anchoredPosition().y});
}

} // namespace Gameplay::HUD
