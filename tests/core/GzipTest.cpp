/*
 * Packs texts and unpacks them again, then checks that damaged input and output above a size limit
 * end in a Fault.
 */
#include "core/Gzip.h"
#include "core/Fault.h"
#include <gtest/gtest.h>

using namespace core;

TEST(Gzip, GivesBackWhatWasPacked) {
    std::string large;
    // The unsigned square wraps around, which yields varied bytes that pack badly, unlike the run
    // of x.
    for (unsigned i = 0; i < 300'000; ++i) large += char(i * i >> 7);
    for (const std::string& text : {std::string(), std::string("a"), std::string(100'000, 'x'), large})
        EXPECT_EQ(gunzip(gzip(text)), text);
    EXPECT_EQ(gunzip(""), "");
    // Packed texts in a row are valid gzip and unpack as one.
    EXPECT_EQ(gunzip(gzip("one ") + gzip("two")), "one two");
}

TEST(Gzip, RefusesWhatIsNotWhole) {
    std::string packed = gzip("some text that is packed");
    for (size_t length = 1; length < packed.size(); ++length)
        EXPECT_THROW(gunzip(packed.substr(0, length)), Fault) << length;
    EXPECT_THROW(gunzip("{\"ReturnCode\":200}"), Fault);
    EXPECT_THROW(gunzip(packed + "rubbish"), Fault);
    EXPECT_EQ(gunzip(packed), "some text that is packed") << "a bad one leaves no trace";
}

TEST(Gzip, StopsAtTheGivenSize) {
    std::string bomb = gzip(std::string(10'000'000, 0));
    EXPECT_THROW(gunzip(bomb, 9'999'999), Fault);
    // The limit is inclusive.
    EXPECT_EQ(gunzip(bomb, 10'000'000).size(), 10'000'000u);
}
