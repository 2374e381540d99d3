#pragma once
#include "Localization/Localization.h"
#include "Ui/Image.h"
#include "Ui/Label.h"

namespace Gameplay::HUD {

// The numbers of one stat of two weapons, and how they are written.
struct StatComparison {
    double currentValue = 0, newValue = 0, minValue = 0, maxValue = 0;
    String format = "{0}"; // localized, for one number
    int32_t digitsCount = 0;
    bool inversed = false; // lower is better

    friend bool operator==(const StatComparison&, const StatComparison&) = default;
};

// The base of the rows that compare a stat: the new value with its difference, and a bar that the difference extends or
// cuts. The bar's parts are tied to the left edge of its container.
class StatComparisonView : public Component, public IRectChanged {
public:
    void Show(const StatComparison& stat);

    Handle<Label> statValue;
    Color colorDefault{1, 1, 1}, colorPositive{0, 1, 0}, colorNegative{1, 0, 0};
    String valuesDefaultFmt = "<color=#{color_current}>{value_current}</color>";
    String valuesMixedFmt =
        "<color=#{color_current}>{value_current}(<color=#{color_diff}>{value_diff}</color>)</color>";
    String valueDefaultPositiveFmt = "{0}", valueDefaultNegativeFmt = "{0}";
    String diffValueDefaultPositiveFmt = "+{0}", diffValueDefaultNegativeFmt = "-{0}";
    float barMinValueNormalized = 0.1f; // the share of the bar that the lowest value fills
    Handle<RectTransform> barContainer, barCurrentProgress;
    Handle<Image> barPositiveProgress, barNegativeProgress;
    Handle<RectTransform> barEdge; // may be none

private:
    void RectChanged() override { UpdateBar(); }
    String GetValueString(double value, bool isDifference) const;
    void UpdateBar() const;

    std::optional<StatComparison> _stat;
};
DESCRIBED(StatComparisonView)

} // namespace Gameplay::HUD
