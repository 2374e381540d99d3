#include "Mvvm/ScrollTargetIndex.h"

#include "Mvvm/ValueConverter.h"

namespace Kvd::Mvvm {

DESCRIBE(ScrollTargetIndex, FIELDS(value))

std::shared_ptr<ScrollTargetIndex> UpdateValue(std::shared_ptr<ScrollTargetIndex> current, int32_t value, bool forced) {
    if (current && current->value == value && !forced) return current;
    return std::make_shared<ScrollTargetIndex>(value);
}

struct ScrollTargetIndexToIntConverter final : SourceToTargetConverter<std::shared_ptr<ScrollTargetIndex>, int32_t> {
protected:
    int32_t From(const std::shared_ptr<ScrollTargetIndex>& target, const BindingContext&) override {
        return target ? target->value : -1;
    }
};
DESCRIBE(ScrollTargetIndexToIntConverter, BASE(ValueConverter))

} // namespace Kvd::Mvvm
