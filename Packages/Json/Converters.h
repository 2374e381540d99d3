#pragma once
#include "Json/Converter.h"
#include "Types/DateTime.h"
#include "Types/Decimal.h"
#include "Types/Fixed.h"

// Forms that a codec can be given. Ids, time spans, lists and maps need none.
namespace Kvd::JSON {

// Milliseconds since 1970. The date and time are taken as UTC, whatever their kind.
class DateTimeAsUnixTimeMillisecondsConverter : public ConverterOf<DateTime> {
public:
    DateTime Read(Reader& reader) const override;
    void Write(Writer& writer, const DateTime& date) const override;
};

// Reads and writes a date as Unix time in milliseconds; dates before 1970 are written as 0.
class DateTimeUtcAsUnixTimeMillisecondsConverter : public DateTimeAsUnixTimeMillisecondsConverter {
public:
    void Write(Writer& writer, const DateTime& date) const override;
};

// A text with one to eight digits behind the point: "2.5".
class DecimalConverter : public ConverterOf<Decimal> {
public:
    Decimal Read(Reader& reader) const override;
    void Write(Writer& writer, const Decimal& number) const override;
};

// A number with up to 15 digits.
class Fix64Converter : public ConverterOf<Fixed> {
public:
    Fixed Read(Reader& reader) const override;
    void Write(Writer& writer, const Fixed& number) const override;
};

} // namespace Kvd::JSON
