#include "Types/Color.h"

#include "Text/Parse.h"

#include <gtest/gtest.h>

TEST(Color, IsReadFromItsTextOnTheWeb) {
    EXPECT_EQ(TryParse<Color>("#f00"), Color(1, 0, 0, 1));
    EXPECT_EQ(TryParse<Color>("#0F03"), Color(0, 1, 0, 0.2f));
    EXPECT_EQ(TryParse<Color>("#3366Ff"), Color(0.2f, 0.4f, 1, 1));
    EXPECT_EQ(TryParse<Color>("#33669900"), Color(0.2f, 0.4f, 0.6f, 0));
    EXPECT_EQ(TryParse<Color>("Aqua"), Color(0, 1, 1, 1));
    for (const char* text : {"", "#", "#12", "#12345", "#123456789", "#-12", "f00", "reddish", " red"})
        EXPECT_FALSE(TryParse<Color>(text)) << text;
}
