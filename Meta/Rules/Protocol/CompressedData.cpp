#include "Rules/Protocol/CompressedData.h"

#include "Files/Deflate.h"
#include "Files/Encoding.h"
#include "Json/Converters.h"
#include "Reference/EntityRefConverter.h"

namespace Kvd::ServerProtocol {

using namespace JSON;

namespace {

constexpr size_t LargestData = 16 << 20; // in bytes of JSON

// Its one member.
void* DataIn(const Type& type, const void* value) { return type.members.front().Find(const_cast<void*>(value)); }

} // namespace

// There are no objects of this type alone.
const Type& DescribeType(Tag<ICompressedData>) {
    using Self = ICompressedData;
    static const Type& type =
        TypeBuilder(FullName<Self>(), "ICompressedData", {.kind = Kind::Object, .size = sizeof(Self)}).Done();
    return type;
}

CompressedDataConverter::CompressedDataConverter(std::vector<std::shared_ptr<const Converter>> converters)
    : _json(std::make_unique<JSONCodec>(JSONOptions{.converters = std::move(converters)})) {}

void CompressedDataConverter::Read(Reader& reader, const Type& type, void* to) const {
    const Bytes text = Inflate(FromBase64(reader.ReadText()), LargestData);
    _json->Decode(text, type.members.front().type(), DataIn(type, to));
}

void CompressedDataConverter::Write(Writer& writer, const Type& type, const void* value) const {
    writer.Write(ToBase64(Deflate(_json->Encode(type.members.front().type(), DataIn(type, value)))));
}

std::shared_ptr<IJSON> MakeProtocolJson(
    std::shared_ptr<const IReference> reference, std::shared_ptr<const Converter> states) {
    JSONOptions options{.converters = {std::make_shared<DateTimeUtcAsUnixTimeMillisecondsConverter>(),
                            std::make_shared<DecimalConverter>(), std::make_shared<Fix64Converter>()},
        .useShortTypeNames = true};
    if (reference) options.converters.push_back(std::make_shared<EntityRefConverter>(std::move(reference)));
    if (states) options.converters.push_back(std::move(states));
    options.converters.push_back(std::make_shared<CompressedDataConverter>(options.converters));
    return std::make_shared<JSONCodec>(std::move(options));
}

} // namespace Kvd::ServerProtocol
