#include "Text/Parse.h"
#include "Versions/Steps.h"

namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

int64_t Micros(const Node& amount) {
    const Decimal units = amount.Is<int64_t>() ? Decimal(amount.Integer()) : Parse<Decimal>(amount.Text());
    return (units * Decimal(1'000'000)).Round().ToInteger<int64_t>();
}

void ConvertTo_2_3_3(Migration& migration) {
    if (const Node& revenue = migration.old["adRevenueState"]; !revenue.IsNull())
        migration.now["adRevenueState"]["intermediateAccumulatedRevenueMicros"] =
            Micros(revenue["intermediateAccumulatedRevenue"]);
}

} // namespace

const Step To_2_3_3{.version = "2.3.3", .convert = ConvertTo_2_3_3};

} // namespace Kvd::GameStateConversionSystem::Conversion
