#include "Json/Converters.h"

#include "Text/Format.h"
#include "Text/Parse.h"

namespace Kvd::JSON {

DateTime DateTimeAsUnixTimeMillisecondsConverter::Read(Reader& reader) const {
    return DateTime::FromUnixMilliseconds(reader.Read<int64_t>());
}
void DateTimeAsUnixTimeMillisecondsConverter::Write(Writer& writer, const DateTime& date) const {
    writer.Write(date.UnixMilliseconds());
}

void DateTimeUtcAsUnixTimeMillisecondsConverter::Write(Writer& writer, const DateTime& date) const {
    DateTimeAsUnixTimeMillisecondsConverter::Write(writer, std::max(date, DateTime::UnixEpoch));
}

Decimal DecimalConverter::Read(Reader& reader) const { return Parse<Decimal>(reader.ReadText()); }
void DecimalConverter::Write(Writer& writer, const Decimal& number) const {
    writer.Write(ToText(number, "0.0#######"));
}

Fixed Fix64Converter::Read(Reader& reader) const { return Fixed(reader.Read<double>()); }
void Fix64Converter::Write(Writer& writer, const Fixed& number) const { writer.Write(number.ToDouble()); }

} // namespace Kvd::JSON
