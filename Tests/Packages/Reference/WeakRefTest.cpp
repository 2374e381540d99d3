#include "Reference/WeakRef.h"

#include <gtest/gtest.h>

TEST(WeakRef, IsKeptAsTheIdOfItsRecord) {
    EntityRef record;
    record.id = EntityRefId("offer");
    const WeakRef<EntityRef> link{Ref<EntityRef>(&record)};
    EXPECT_EQ(link, WeakRef<EntityRef>("offer"));
    EXPECT_EQ(link.GetId(), "offer");
    EXPECT_EQ(TypeOf<WeakRef<EntityRef>>().kind, Kind::Text);
    EXPECT_THROW(WeakRef<EntityRef>(Ref<EntityRef>()), NullReferenceException);
}
