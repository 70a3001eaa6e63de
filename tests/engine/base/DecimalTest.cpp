/*
 * Checks that a price read from text is multiplied by a fraction without loss, rounded up to
 * hundredths and written as a price, and that text which is no plain number yields nothing.
 */
#include "engine/base/Decimal.h"

#include <gtest/gtest.h>

TEST(DecimalTest, PricesAreScaledExactlyAndRoundedUpOnce) {
    struct Row {
        const char* price;
        int64_t numerator, denominator;
        const char* text;
    };
    // 4.99 * 100 / 70 is 7.128… and becomes 7.13; a hundred-millionth above 1 already gives 1.01.
    // Whole results are written without decimals, so 4.991 ends as "5".
    for (auto [price, numerator, denominator, text] : std::vector<Row>{{"1.10", 1, 1, "1.10"},
                                                                       {"4.991", 1, 1, "5"},
                                                                       {"100", 1, 1, "100"},
                                                                       {"0", 1, 1, "0"},
                                                                       {"0.05", 1, 1, "0.05"},
                                                                       {"4.99", 100, 70, "7.13"},
                                                                       {"9.99", 100, 50, "19.98"},
                                                                       {"4.99", 2592000, 604800, "21.39"},
                                                                       {"1", 100000001, 100000000, "1.01"}})
        EXPECT_EQ(Decimal::Parse(price)->Times(numerator, denominator).RoundedUpToHundredths().PriceText(),
                  text)
            << price;
}

TEST(DecimalTest, RefusesWhatIsNoPrice) {
    // Signs, exponents and a bare leading point are refused, and so are seven decimals and a
    // number beyond int64_t.
    for (const char* text : {"", ".5", "1,5", "1.2.3", "-1", "1e3", "0.0000001", "99999999999999999999"})
        EXPECT_FALSE(Decimal::Parse(text)) << text;
}
