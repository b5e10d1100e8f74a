/*
 * Pins down the protocol-buffer form of the records byte by byte. Tables give a record as JSON
 * together with its bytes in hex, and the helpers decode such bytes into a fresh record and encode
 * it again, so one line can show both what was understood and how it is normally written. Further
 * tests cover bytes that other writers may produce, damaged bytes, records that cannot be written,
 * reading into a record that already has content, and the nesting limit. The last one cuts the
 * bytes of every message type at every place.
 */
#include "codec/ConfigDataProtobufSerializer.h"
#include "codec/Json.h"
#include "config/model/Account.h"
#include "config/model/AllRecords.h"
#include "config/model/AnyRecord.h"
#include "config/model/Bots.h"
#include "config/model/Chests.h"
#include "config/model/Common.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Loadout.h"
#include "config/model/Mail.h"
#include "config/model/Regions.h"
#include "config/model/Rewards.h"
#include "config/model/Versions.h"
#include "config/model/api/Rewards.h"
#include "tests/codec/Samples.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace game;
using codec::Failure;

namespace {

// Expects two digits for each byte with one character between them, hence the steps of 3.
std::string fromHex(std::string_view hex) {
    std::string bytes;
    for (size_t i = 0; i < hex.size(); i += 3)
        bytes += char(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

std::string toHex(std::string_view bytes) {
    std::string hex;
    // Room for two digits, a space and the closing zero that snprintf adds.
    char byte[4];
    // Without the cast a byte such as ff would be a negative char and print as ffffffff.
    for (char c : bytes) hex.append(byte, size_t(std::snprintf(byte, sizeof byte, "%02x ", uint8_t(c))));
    // Cuts off the last space, so that the result can be compared with the tables.
    return hex.substr(0, hex.empty() ? 0 : hex.size() - 1);
}

// Zeros are left out unless the caller asks for those that count.
std::string encode(AnyRecord& record, codec::Zeros zeros = codec::Zeros::LeftOut) {
    codec::Output output;
    codec::encode(record.type(), record.value(), output, zeros);
    return std::string(output.bytes());
}

// What is read from the bytes, as it is written again.
std::string rewritten(std::string_view type, std::string_view hex) {
    AnyRecord record(type);
    codec::decode(record.type(), record.value(), fromHex(hex));
    return toHex(encode(record));
}

// An empty result means that nothing was thrown; exceptions other than Failure pass through.
std::string failureOf(const std::function<void()>& act) {
    try {
        act();
    } catch (const Failure& failure) {
        return failure.what();
    }
    return "";
}

// First of all tests, since the codec looks at a record's members when it first meets one.
TEST(Protobuf, ManyThreadsMayMeetARecordAtOnce) {
    // The threads are joined when the vector is destroyed, so the test does not end before all
    // four are done.
    std::vector<std::jthread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([] {
            // Decoding no bytes at all is enough to make the codec look at a type. Types without a
            // message form are passed over, since they would fail.
            for (auto* type : allRecords())
                if (type->message) rewritten(type->name, "");
        });
}

// A field begins with its number times 8 plus its wire type, so 08 is field 1 as a varint and 20
// is field 4. A varint holds seven bits a byte, lowest first: 300 is ac 02, as 300 = 2 * 128 + 44
// and 2c gets the high bit. Negative numbers are widened to 64 bits and take ten bytes.
TEST(Protobuf, WritesTheFormOfTheDataFiles) {
    constexpr const char* Empty = "{}";
    // Dates count from 1970 as a zigzag number and a unit. One day is 08 02, with unit 0 left out.
    // 1.5 seconds are 1500 milliseconds, doubled by zigzag to 3000, which is b8 17, with unit 4.
    // An hour before 1970 is -1, written 08 01, with unit 1. Unit 15 marks the ends of the range:
    // -1 for the first date, 1 for the last.
    struct {
        const char *type, *json, *hex;
    } cases[] = {
        {"Rank", Empty, ""},
        {"Rank", R"({"RankWorld":-1,"RankPoint":300})", "08 ff ff ff ff ff ff ff ff ff 01 20 ac 02"},
        {"Vector3D", R"({"x":-0.0,"y":"NaN","z":1.5})", "15 00 00 c0 7f 1d 00 00 c0 3f"},
        {"UserInfo", R"({"Name":"","Region":null})", "0a 00"},
        {"WeaponData", R"({"AccessoryLevel":[0,5]})", "10 00 10 05"},
        {"WeaponData", R"({"AccessoryLevel":[]})", ""},
        {"MapHouse", R"({"SpawnPoints":[{},{"x":1}]})", "0a 00 0a 05 0d 00 00 80 3f"},
        {"SlotConfig", R"({"Rewards":[1,0],"WinRates":[0]})", "25 00 00 00 00 28 01 28 00"},
        {"BotNetProfile", R"({"Name":"Việt"})", "22 06 56 69 e1 bb 87 74"},
        // entries leave out zeros and empty texts, pairs write them
        {"DictionaryIntWrapper", R"({"Dictionary":{"0":7,"3":0,"0":0}})", "0a 00 0a 02 08 03"},
        {"DictionaryWrapper", R"({"Models":{"3":""}})", "12 02 08 03"},
        {"ScaleFactor", R"({"HeSoTimeStep":{"0":0}})", "4a 0a 0d 00 00 00 00 15 00 00 00 00"},
        {"DictionaryWrapper", R"({"Dictionary":{"0":[2],"1":null}})",
         "0a 07 08 00 15 00 00 00 40 0a 02 08 01"},
        // times in the largest unit that divides them; dates are always there
        {"ArmorInfo", Empty, "22 04 08 01 10 0f"},
        {"ArmorInfo", R"({"UpgradeTime":"9999-12-31T23:59:59.9999999"})", "22 04 08 02 10 0f"},
        {"ArmorInfo", R"({"UpgradeTime":"1970-01-01T00:00:00Z"})", "22 00"},
        {"ArmorInfo", R"({"UpgradeTime":"1970-01-02T00:00:00"})", "22 02 08 02"},
        {"ArmorInfo", R"({"UpgradeTime":"1970-01-01T00:00:01.5"})", "22 05 08 b8 17 10 04"},
        {"ArmorInfo", R"({"UpgradeTime":"1969-12-31T23:00:00"})", "22 04 08 01 10 01"},
        {"ArmorInfo", R"({"UpgradeTime":"1970-01-01T00:00:00.0000001"})", "22 04 08 02 10 05"},
        // a plain value inside another is always there, too
        {"Mission", Empty, "22 00"},
        // a derived record travels inside its base
        {"HuntingConfig", Empty, "aa 06 00"},
        {"DunecrestConfig", R"({"ID":7,"RoundConfigs":[{}]})", "a2 06 02 0a 00 08 07"},
        {"RegionConfig", R"({"ID":2,"Dunecrests":[{"ID":7}]})", "08 02 1a 05 a2 06 00 08 07"},
        {"PvMConfig", R"({"$type":"HuntingConfig","ID":7})", "aa 06 00 08 07"},
        {"MailRewardIAP", R"({"Vcode":3,"Platform":1})", "c2 3e 05 ca 3e 02 10 01 22 04 08 01 10 0f 40 03"},
    };
    for (auto& [type, json, hex] : cases) {
        AnyRecord record(type);
        // Types are read by name here, so that a case can put a derived record behind a base type.
        codec::fromJson(record.type(), record.value(), json, codec::Derived::Named);
        EXPECT_EQ(toHex(encode(record)), hex) << type << ' ' << json;
        // Reading the bytes and writing them again must give the same bytes, so the table checks
        // both directions.
        EXPECT_EQ(rewritten(type, hex), hex) << type << ' ' << json;
    }
}

// The third column is what arrives, the fourth how the codec writes the same content itself. Runs
// of numbers are split into single fields, groups become length-prefixed records, and a derived
// part moves in front of the base members.
TEST(Protobuf, ReadsWhatOtherWritersMayProduce) {
    // Of two plain numbers the last wins, but records in pieces are merged and lists are joined. A
    // repeated map key keeps its first place and takes the last value. A zero byte at the
    // outermost level ends the reading, so the 08 02 behind it is ignored. The date as a fixed
    // number is 10000000 ticks, one second, and comes back with unit 3.
    struct {
        const char *what, *type, *hex, *rewritten;
    } cases[] = {
        {"numbers in one run", "WeaponData", "12 03 00 ac 02", "10 00 10 ac 02"},
        {"floats in one run", "SlotConfig", "22 08 00 00 00 00 00 00 80 3f", "25 00 00 00 00 25 00 00 80 3f"},
        {"an empty run", "WeaponData", "12 00", ""},
        {"a record between marks", "RegionConfig", "1b 08 07 a3 06 a4 06 1c", "1a 05 a2 06 00 08 07"},
        {"unknown fields and groups", "Rank",
         "f8 01 05 f3 01 08 05 fb 01 fc 01 f4 01 fd 01 00 00 00 00 08 01", "08 01"},
        {"a whole number as a fixed one", "Rank", "0d ff ff ff ff 11 02 00 00 00 00 00 00 00",
         "08 ff ff ff ff ff ff ff ff ff 01 10 02"},
        {"a float as a double", "Vector3D", "09 00 00 00 00 00 00 f8 3f", "0d 00 00 c0 3f"},
        {"a date as a fixed number", "ArmorInfo", "21 80 96 98 00 00 00 00 00", "22 04 08 02 10 03"},
        {"the kind of a date", "ArmorInfo", "22 04 08 02 18 01", "22 02 08 02"},
        {"the last of two numbers", "Rank", "08 01 08 02", "08 02"},
        {"a record in two pieces", "AccountInfo", "62 02 08 01 62 02 10 02",
         "62 04 08 01 10 02 6a 04 08 01 10 0f 72 04 08 01 10 0f"},
        {"a list in two pieces", "WeaponData", "10 01 08 05 10 02", "08 05 10 01 10 02"},
        {"an entry twice", "DictionaryIntWrapper", "0a 04 08 01 10 05 0a 02 08 02 0a 04 08 01 10 06",
         "0a 04 08 01 10 06 0a 02 08 02"},
        {"a pair without a value", "DictionaryWrapper", "0a 00", "0a 02 08 00"},
        {"an enumeration below 0 or without a name", "ArmorInfo", "18 ff ff ff ff ff ff ff ff ff 01 22 00",
         "18 ff 01 22 00"},
        {"a zero byte at the end", "Rank", "08 01 00 08 02", "08 01"},
        {"base members before the derived part", "PvMConfig", "08 07 a2 06 02 0a 00 10 03",
         "a2 06 02 0a 00 08 07 10 03"},
        {"a derived part in two pieces", "PvMConfig", "a2 06 02 0a 00 a2 06 02 0a 00",
         "a2 06 04 0a 00 0a 00"},
    };
    for (auto& [what, type, hex, expected] : cases) EXPECT_EQ(rewritten(type, hex), expected) << what;
}

// Every message starts with the path to the failing member, and list items and map entries appear
// in it by their position.
TEST(Protobuf, BadDataFailsAndTheErrorSaysWhere) {
    // The limits are tried just past their edge: 80 02 is 256 for a single byte, and the two fixed
    // numbers for RankWorld are 2147483648 and -2147483649, one beyond an int32 on either side. In
    // a varint of ten bytes the last may only be 01, since the nine before it already hold 63
    // bits.
    struct {
        const char *type, *hex, *error;
    } cases[] = {
        {"TurretInfo", "18 ac 02", "TurretInfo.TurretState: Arithmetic operation resulted in an overflow."},
        {"GameConfig", "0a 02 08 01 0a 02 30 02", "GameConfig.Weapons[1].Active: Unexpected boolean value"},
        {"TurretInfo", "19 05 00 00 00 01 00 00 00",
         "TurretInfo.TurretState: Arithmetic operation resulted in an overflow."},
        {"D_Medal", "08 80 02", "D_Medal.Id: Arithmetic operation resulted in an overflow."},
        {"Rank", "09 00 00 00 80 00 00 00 00",
         "Rank.RankWorld: Arithmetic operation resulted in an overflow."},
        {"Rank", "09 ff ff ff 7f ff ff ff ff",
         "Rank.RankWorld: Arithmetic operation resulted in an overflow."},
        {"Rank", "08 ff ff ff ff ff ff ff ff ff 02",
         "Rank.RankWorld: Arithmetic operation resulted in an overflow."},
        {"Rank", "0a 01 01", "Rank.RankWorld: The data holds another kind of value"},
        {"Rank", "07", "Rank: Invalid field in source data: 0"},
        {"Rank", "0c",
         "Rank: Unexpected end-group in source data; this usually means the source data is corrupt"},
        {"AccountInfo", "62 04 08 01 00 10", "AccountInfo.Rank: Sub-message not read correctly"},
        {"AccountInfo", "62 05 08 01", "AccountInfo.Rank: The data ends within a value"},
        {"ArmorInfo", "22 02 10 06", "ArmorInfo.UpgradeTime: Unknown timescale: 6"},
        {"ArmorInfo", "22 04 08 04 10 0f", "ArmorInfo.UpgradeTime: Unknown min/max value: 2"},
        {"ArmorInfo", "22 02 18 03", "ArmorInfo.UpgradeTime: Invalid date/time kind: 3"},
        {"ArmorInfo", "22 0a 08 fe ff ff ff ff ff ff ff 7f",
         "ArmorInfo.UpgradeTime: Arithmetic operation resulted in an overflow."},
        {"ArmorInfo", "22 05 08 80 da c4 09",
         "ArmorInfo.UpgradeTime: The date lies outside the years 1 to 9999"},
        {"ScaleFactor", "4a 00 4a 00",
         "ScaleFactor.HeSoTimeStep[1]: An item with the same key has already been added."},
        {"AccountInfo", "9a 02 00", "AccountInfo.SubAmount[0]: An entry of the map has no key"},
        {"PvMConfig", "60 02", "PvMConfig.Enable: Unexpected boolean value"},
        {"PvMConfig", "a2 06 00 aa 06 00", "PvMConfig: The data holds a record of two derived types"},
        {"RegionConfig", "1a 02 08 07",
         "RegionConfig.Dunecrests[0]: A PvMConfig stands where a DunecrestConfig belongs"},
        {"BoostRewardRequestData", "08", "BoostRewardRequestData: The data ends within a value"},
        {"Transaction", "", "Transaction: Transaction has no protocol-buffer form"},
    };
    // Some inputs fail here though they resemble accepted ones. A zero byte inside a nested record
    // is an error, unlike at the outermost level. Two pairs without a key both get key 0 and
    // collide, while a text key that is absent cannot be filled in at all.
    for (auto& [type, hex, error] : cases)
        EXPECT_EQ(failureOf([&] { rewritten(type, hex); }), error) << type << ' ' << hex;
}

TEST(Protobuf, WhatCannotBeWrittenFailsAndTheErrorSaysWhere) {
    auto region = make<RegionConfig>();
    // The null stands second, so the error has to name index 1.
    region->Dunecrests = {make<DunecrestConfig>(), nullptr};
    EXPECT_EQ(failureOf([&] { codec::encode(region); }),
              "RegionConfig.Dunecrests[1]: A list cannot be written with a null in it");

    auto chest = make<ChestItem>();
    // The first index is the position of the entry, not its key: the entry with key 8 is number 1.
    // The second is the place in that entry's list.
    chest->Rewards = {{7, {make<RewardItem>()}}, {8, {nullptr}}};
    EXPECT_EQ(failureOf([&] { codec::encode(chest); }),
              "ChestItem.Rewards[1][0]: A list cannot be written with a null in it");

    auto mails = make<GetMailRewardResponseData>();
    // This type fits into the list in C++, but it is not among the derived types that the message
    // form knows.
    mails->Mails = {make<MailRewardLeaderboard>()};
    EXPECT_EQ(failureOf([&] { codec::encode(mails); }),
              "GetMailRewardResponseData.Mails[0]: Unexpected sub-type: MailRewardLeaderboard");

    auto spawn = make<BotSpawnConfig>();
    spawn->BotExtend = make<EnemyStats>();
    spawn->BotExtend->CarryAttributes = {make<CarryAttribute>()};
    // Closes a circle: the spawn leads through its stats and their carry attribute back to itself.
    // Writing it must stop with an error and not run on without end.
    spawn->BotExtend->CarryAttributes[0]->BotStatConfig = {spawn};
    // Only the end of the message is compared, since a path stands before it.
    EXPECT_THAT(failureOf([&] { codec::encode(spawn); }), testing::EndsWith("The record contains itself"));
    // Opens the circle again, so that the record no longer refers to itself when the test lets go
    // of it.
    spawn->BotExtend = nullptr;
}

TEST(Protobuf, ArraysLeaveNullTextsOut) {
    auto file = make<MetaFile>();
    // A null text is dropped silently, whereas a null record in a list is an error. Reading these
    // bytes back would therefore give two texts, with b at index 1.
    file->UrlBackups = {"a", Text(), "b"};
    EXPECT_EQ(toHex(codec::encode(file)), "32 01 61 32 01 62");
}

TEST(Protobuf, ReadingIntoARecordAddsToIt) {
    auto slots = make<SlotConfig>();
    slots->SpinGold = 5;
    slots->Bets = {1, 2};
    // A second holder of the same array. Reading must build a new, longer array and leave this one
    // at its 2 items.
    Array<int32_t> seenByOthers = slots->Bets;
    // The address of the reference is passed, not the record, so that decoding can also put
    // another record in its place. The bytes add one bet of 3 and say nothing of SpinGold, which
    // keeps its 5.
    codec::decode(core::typeOf<Ref<SlotConfig>>, &slots, fromHex("30 03"));
    EXPECT_EQ(slots->SpinGold, 5);
    EXPECT_EQ(slots->Bets.size(), 3);
    EXPECT_EQ(seenByOthers.size(), 2);

    // A base makes way for the derived record that the data holds.
    auto given = make<PvMConfig>(), mission = given;
    given->ID = 7;
    codec::decode(core::typeOf<Ref<PvMConfig>>, &mission, fromHex("a2 06 00 10 03"));
    ASSERT_TRUE(mission.as<DunecrestConfig>());
    // The new record takes over what the old one held, while members read from the data go to the
    // new one alone: given still has level 0.
    EXPECT_EQ(mission->ID, 7);
    EXPECT_EQ(mission->LevelUnlock, 3);
    EXPECT_EQ(given->LevelUnlock, 0);
}

TEST(Protobuf, AFailureLeavesNothingHalfRead) {
    auto read = [](Ref<AccountInfo>& account, std::string_view hex) {
        EXPECT_THROW(codec::decode(core::typeOf<Ref<AccountInfo>>, &account, fromHex(hex)), Failure);
    };
    // An entry for "a", and one without a key.
    auto account = make<AccountInfo>();
    read(account, "9a 02 03 0a 01 61 9a 02 00");
    // The entry for "a" was read well before the second one failed, yet a member that had no map
    // still has none.
    EXPECT_FALSE(account->SubAmount);
    account->SubAmount = {{"b", nullptr}};
    read(account, "9a 02 03 0a 01 61 9a 02 00");
    // Where a map existed already, the entry read before the failure stays in it, so "b" and "a"
    // make 2.
    EXPECT_EQ(account->SubAmount.size(), 2);

    auto region = make<RegionConfig>();
    region->Dunecrests = {make<DunecrestConfig>()};
    EXPECT_THROW(codec::decode(core::typeOf<Ref<RegionConfig>>, &region, fromHex("1a 02 08 07")), Failure);
    // The item that failed is not added, and the list keeps the one it had.
    EXPECT_EQ(region->Dunecrests.size(), 1);
}

// ActiveAfterDie is -1 in a new record, so leaving out its 0 would bring it back as -1.
// KeptWhereTheyCount writes such a zero; StatId is left out in both forms, since its absence reads
// as 0 anyway.
TEST(Protobuf, AZeroThatCountsSurvivesOnlyInAuthoredData) {
    AnyRecord spawn("BotSpawnConfig");
    codec::fromJson(spawn.type(), spawn.value(), R"({"StatId":0,"ActiveAfterDie":0})");
    EXPECT_EQ(toHex(encode(spawn)), "");
    EXPECT_EQ(toHex(encode(spawn, codec::Zeros::KeptWhereTheyCount)), "40 00");
    EXPECT_EQ(codec::decode<BotSpawnConfig>("")->ActiveAfterDie, -1);
    EXPECT_EQ(codec::decode<BotSpawnConfig>(fromHex("40 00"))->ActiveAfterDie, 0);
}

TEST(Protobuf, StopsAtAHundredLevels) {
    auto groups = [](int levels) {
        std::string bytes;
        // f3 01 opens a group with field number 30 and f4 01 closes it. Rank does not know that
        // field, so the limit must hold for skipped data as well.
        for (int i = 0; i < levels; ++i) bytes += "\xf3\x01";
        for (int i = 0; i < levels; ++i) bytes += "\xf4\x01";
        return bytes;
    };
    // Exactly 100 levels are still accepted, 101 are not.
    EXPECT_TRUE(codec::decode<Rank>(groups(100)));
    EXPECT_THAT(failureOf([&] { codec::decode<Rank>(groups(101)); }), testing::HasSubstr("100 levels"));

    auto record = make<BotSpawnConfig>();
    // Each round wraps the record in three more, a spawn, its stats and a carry attribute, so 60
    // rounds reach about 180 levels, well past the limit.
    for (int i = 0; i < 60; ++i) {
        auto outer = make<BotSpawnConfig>();
        outer->BotExtend = make<EnemyStats>();
        outer->BotExtend->CarryAttributes = {make<CarryAttribute>()};
        outer->BotExtend->CarryAttributes[0]->BotStatConfig = {record};
        record = outer;
    }
    EXPECT_THAT(failureOf([&] { codec::decode<BotSpawnConfig>(codec::encode(record)); }),
                testing::HasSubstr("100 levels"));
}

TEST(Protobuf, ListsMapsEntriesAndEnumerationsAreMessagesToo) {
    using Serializer = ConfigDataProtobufSerializer;
    auto hex = [](const Bytes& bytes) { return toHex(core::viewOf(bytes)); };
    // A list becomes a message that holds its items as field 1. Two empty records are thus two
    // fields of length 0, and no bytes at all are an empty list.
    EXPECT_EQ(hex(Serializer::Serialize(List<Ref<RewardItem>>{make<RewardItem>(), make<RewardItem>()})),
              "0a 00 0a 00");
    EXPECT_TRUE(Serializer::Deserialize<List<Ref<RewardItem>>>(core::toBytes("")).isEmpty());
    // An enumeration standing alone is written even when it is zero, unlike a zero member of a
    // record.
    EXPECT_EQ(hex(Serializer::Serialize(ShootType::None)), "08 00");
    EXPECT_EQ(Serializer::Deserialize<MedalType>(core::toBytes("\x08\x60")), MedalType::Goodjob);
    // A value of -1 does not fit this enumeration and fails, while one that merely has no name may
    // be kept, as an earlier case shows.
    EXPECT_THROW(
        Serializer::Deserialize<MedalType>(core::toBytes(fromHex("08 ff ff ff ff ff ff ff ff ff 01"))),
        Failure);

    // The key is field 1 and the value field 2, and the zero value is written out.
    Map<AccessoryType, int32_t>::Entry entry{AccessoryType::Scope, 0};
    EXPECT_EQ(hex(Serializer::Serialize(entry)), "08 05 10 00");
    // The key is absent here; the value is still read, as a list with the one item 7.
    EXPECT_EQ(
        (Serializer::Deserialize<Map<int32_t, List<int32_t>>::Entry>(core::toBytes("\x10\x07")).value[0]), 7);

    EXPECT_FALSE(Serializer::Serialize(Ref<Rank>()));
    // Asking to read from null is a mistake of the caller and not bad data, hence a Fault instead
    // of a Failure.
    EXPECT_THROW(Serializer::Deserialize<Rank>(nullptr), core::Fault);
}

// Made-up records of every kind survive the way there and back. Whatever part of the bytes arrives, reading
// it ends well or with a Failure.
TEST(Protobuf, EveryMessageCutAnywhereFailsCleanly) {
    for (auto* type : allRecords()) {
        if (!type->message) continue;
        AnyRecord record(*type);
        Samples(1, 2).fill(record.type(), record.value(), 3);
        // With ordinary zeros left out, a zero whose member starts at another value would come
        // back changed and spoil the comparison below.
        std::string bytes = encode(record, codec::Zeros::KeptWhereTheyCount);
        AnyRecord copy(*type);
        codec::decode(copy.type(), copy.value(), bytes);
        // The uncut bytes have to survive first, or failures of the cut ones would prove nothing.
        ASSERT_EQ(toHex(encode(copy, codec::Zeros::KeptWhereTheyCount)), toHex(bytes)) << type->name;

        size_t failures = 0;
        // Tries every shorter length, including none at all.
        for (size_t size = 0; size < bytes.size(); ++size) {
            // A fresh record for each cut, so that nothing is carried over from the one before.
            AnyRecord part(*type);
            try {
                codec::decode(part.type(), part.value(), std::string_view(bytes).substr(0, size));
            } catch (const Failure& failure) {
                ++failures;
                ASSERT_THAT(failure.what(), testing::StartsWith(type->name));
            }
        }
        // A cut between two fields leaves a shorter but valid message, so not every cut can fail.
        // More than half must, except in messages of up to 8 bytes, which have too few places to
        // cut for that to hold.
        if (bytes.size() > 8) EXPECT_GT(failures, bytes.size() / 2) << type->name;
    }
}

}
