#include "Types/Registered.h"

#include <gtest/gtest.h>

namespace {

template<int Table> struct Guest : Registered<Guest<Table>> {
    explicit Guest(const char* name) : Registered<Guest>(String(name)) {}
};
const Guest<1> wren("Wren"), ada("Ada");
const Guest<2> twin("Twin"), otherTwin("Twin");

TEST(Registered, SortsByNameAndRefusesTwoOfOneName) {
    EXPECT_EQ(Guest<1>::All(), (std::vector{&ada, &wren}));
    EXPECT_EQ(Guest<1>::Find("Wren"), &wren);
    EXPECT_EQ(Guest<1>::Find("Twin"), nullptr);
    EXPECT_THROW(Guest<2>::All(), InvalidOperationException);
}

} // namespace
