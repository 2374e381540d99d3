#pragma once
#include "Json/Converter.h"
#include "Json/JSONCodec.h"
#include "Reference/Reference.h"
#include "Types/Describe.h"

namespace Kvd::ServerProtocol {

// What all of these have in common for the codec.
struct ICompressedData {
protected:
    ~ICompressedData() = default;
};
DESCRIBED(ICompressedData)

// A large value that travels small: as one short text within a message.
template<class T> struct CompressedData : ICompressedData {
    CompressedData() = default;
    explicit CompressedData(T data) : data(std::move(data)) {}

    T data{};
};

template<class T> const Type& DescribeType(Tag<CompressedData<T>>) {
    using Self = CompressedData<T>;
    static const Type& type =
        TypeBuilder(FullName<Self>(), "CompressedData", ClassShape<Self>()) BASE(ICompressedData) FIELDS(data).Done();
    return type;
}

class CompressedDataConverter final : public JSON::Converter {
public:
    // Within the text these converters are used.
    explicit CompressedDataConverter(std::vector<std::shared_ptr<const JSON::Converter>> converters);

    bool CanConvert(const Type& type) const override { return type.Is(TypeOf<ICompressedData>()); }
    void Read(JSON::Reader& reader, const Type& type, void* to) const override;
    void Write(JSON::Writer& writer, const Type& type, const void* value) const override;

private:
    std::unique_ptr<JSON::IJSON> _json;
};

// The codec of all messages between client and server. Without static data, as before the login, none can link to it.
// Player states may have a converter of their own.
std::shared_ptr<JSON::IJSON> MakeProtocolJson(
    std::shared_ptr<const IReference> reference, std::shared_ptr<const JSON::Converter> states = nullptr);

} // namespace Kvd::ServerProtocol
