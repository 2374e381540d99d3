#include "Files/ByteSource.h"
#include "Files/Folders.h"
#include "Records/Currencies.h"
#include "Reference/Reference.h"

#include <gtest/gtest.h>

namespace {

const IReference& BuiltIn() {
    static const std::shared_ptr<IReference> reference = IReference::CreateFromCompressedStream(
        std::make_unique<FileSource>(Folders::FindContent() + "/StaticData.dfl"));
    return *reference;
}

} // namespace

TEST(StaticData, IsLoadedAsItComes) { EXPECT_TRUE(BuiltIn().Find<CurrencyRef>(EntityRefId("currency_coins"))); }
