/*
 * Fixes the exact JSON text that records are written as, and what the reader accepts, ignores or
 * refuses. Most cases compare whole strings, because the order of members, the form of numbers and
 * the wording of errors are all part of what is promised. Dates and time spans are also checked
 * through their own text functions, in both directions. The last test sends every known record
 * type, filled with samples, through writer and reader.
 */
#include "codec/Json.h"
#include "codec/TimeText.h"
#include "config/model/Account.h"
#include "config/model/AllRecords.h"
#include "config/model/AnyRecord.h"
#include "config/model/Common.h"
#include "config/model/Mail.h"
#include "config/model/Regions.h"
#include "config/model/Rewards.h"
#include "config/model/Skills.h"
#include "config/model/Upgrades.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "tests/codec/Samples.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace game;
using codec::Derived;
using codec::Failure;
using core::DateTime;
using core::TimeSpan;

namespace {

// Returns the message of the Failure, or an empty text if nothing was thrown. Any other exception
// passes through and fails the test.
std::string failureOf(const std::function<void()>& act) {
    try {
        act();
    } catch (const Failure& failure) {
        return failure.what();
    }
    return "";
}

TEST(Json, NamesEveryMemberInOrder) {
    EXPECT_EQ(codec::toJson(make<BuyEnergyRequestData>()), "{}");
    // Null and zero members are written too, so every member appears in the text.
    EXPECT_EQ(codec::toJson(make<GetSubscriptionRequestData>()), R"({"Subscriptions":null,"weaponId":0})");
    auto ticket = make<TicketInfo>();
    ticket->State = TicketState::Equipped;
    EXPECT_EQ(codec::toJson(ticket), R"({"Id":0,"Amount":0,"State":2,"IsNew":false})");
    auto words = make<ListStringWrapper>();
    // Control characters are escaped, other Unicode text stays as it is, and a null text is
    // written as null, not as an empty string.
    words->List = {"a\"\\\n\x01", "Việt", Text()};
    EXPECT_EQ(codec::toJson(words), R"({"List":["a\"\\\n\u0001","Việt",null]})");
    // JSON keys must be strings, so numbers are quoted there. Infinity has no JSON number and
    // becomes a text. Floats take their short form, 0.1 and not the digits of its nearest double.
    auto scale = Map<float, float>{{0.5f, 0.1f}, {2.f, std::numeric_limits<float>::infinity()}};
    EXPECT_EQ(codec::toJson(scale), R"({"0.5":0.1,"2":"Infinity"})");
    EXPECT_EQ(codec::toJson(Map<SkillType, int32_t>{{SkillType::Eye, 1}}), R"({"2":1})");
    // A key cannot be null in JSON, so a null text becomes the empty key.
    EXPECT_EQ(codec::toJson(Map<Text, int32_t>{{nullptr, 1}}), R"({"":1})");
}

TEST(Json, ReadsNamesInAnyCaseAndSkipsWhatItDoesNotKnow) {
    // The unknown member holds a list with an object inside, so the reader has to skip nested
    // values as a whole to find the members after it.
    auto reply = codec::fromJson<HttpResponse<LinkDeviceToSocialResponseData>>(
        R"({"returncode":628,"more":[{"a":[1,null]},"x"],"message":"poor","data":{"ACCESSTOKEN":"t"}})");
    EXPECT_EQ(reply->ReturnCode, ReturnCode::NotEnoughGold);
    EXPECT_EQ(reply->Message, "poor");
    EXPECT_EQ(reply->Data->AccessToken, "t");
    EXPECT_TRUE(reply->Data->AccountId.isNull());
}

TEST(Json, ReadsNumbersTooFineOrTooLargeForAFloat) {
    // A number beyond the range of a float becomes 0 or an infinity and does not fail, unlike a
    // whole number that is too large.
    EXPECT_EQ(codec::toJson(codec::fromJson<Vector3D>(R"({"x":1e-60,"y":0.1,"z":-1e60})")),
              R"({"x":0,"y":0.1,"z":"-Infinity"})");
}

TEST(Json, CarriesBytesAsBase64) {
    auto request = make<HttpRequest<Bytes>>();
    EXPECT_EQ(codec::toJson(request), R"({"Data":null})");
    // Lengths from 0 to 4 cover each form of Base64 ending: two padding signs, one, and none.
    for (std::string text : {"", "\x08", "\x08\x01", "\x08\x01\x10", "\xff\xfe\xfd\xfc"}) {
        request->Data = core::toBytes(text);
        EXPECT_EQ(core::viewOf(codec::fromJson<HttpRequest<Bytes>>(codec::toJson(request))->Data), text);
    }
    request->Data = core::toBytes("\x08\x01\x10");
    EXPECT_EQ(codec::toJson(request), R"({"Data":"CAEQ"})");
}

TEST(Json, OneWrongValueFailsTheWholeTextAndTheErrorSaysWhere) {
    // The path in each error names members by a dot, list items by their index and map entries by
    // their key. 3000000000 fails because an int32 ends at 2147483647, and 30 February because
    // there is no such day.
    struct {
        const char *json, *error;
    } cases[] = {
        {R"({"Level":null})", "AccountInfo.Level: Expected a whole number"},
        {R"({"Level":"1"})", "AccountInfo.Level: Expected a whole number"},
        {R"({"Level":1.5})", "AccountInfo.Level: Expected a whole number"},
        {R"({"Level":3000000000})", "AccountInfo.Level: The number is too large"},
        {R"({"NickName":1})", "AccountInfo.NickName: Expected a text"},
        {R"({"GetBigQuest":1})", "AccountInfo.GetBigQuest: Expected true or false"},
        {R"({"Rank":{"RankWorld":{}}})", "AccountInfo.Rank.RankWorld: Expected a whole number"},
        {R"({"Rank":[]})", "AccountInfo.Rank: Expected Rank"},
        {R"({"UpdateNameRegion":[1,true]})", "AccountInfo.UpdateNameRegion[1]: Expected a whole number"},
        {R"({"Progress":{"a":1}})", "AccountInfo.Progress.a: Expected a whole number"},
        {R"({"LastTimeGetAdFreeCrate":"2023-02-30T00:00:00Z"})",
         "AccountInfo.LastTimeGetAdFreeCrate: Expected a date such as 2024-02-29T23:59:59Z"},
    };
    for (auto& [json, error] : cases)
        EXPECT_EQ(failureOf([&] { codec::fromJson<AccountInfo>(json); }), error) << json;
    // These break the syntax itself: nothing at all, an open brace, text after the end, a leading
    // zero and a byte that is not UTF-8.
    for (auto* broken : {"", "{", R"({"Level":1}x)", R"({"Level":01})", "{\"NickName\":\"\xff\"}"})
        EXPECT_THAT(failureOf([&] { codec::fromJson<AccountInfo>(broken); }), testing::HasSubstr("line 1"))
            << broken;
    // Very deep nesting must end in an error, not in an exhausted stack.
    EXPECT_THAT(failureOf([&] { codec::fromJson<AccountInfo>(std::string(100'000, '[')); }), testing::Ne(""));
}

TEST(Json, DerivedRecordsNameTheirTypeOnlyWhereAsked) {
    auto mails = make<GetMailNewsResponseData>();
    mails->Mails = {make<MailRewardIAP>()};
    EXPECT_THAT(codec::toJson(mails), testing::Not(testing::HasSubstr("$type")));
    std::string named = codec::toJson(mails, Derived::Named);
    EXPECT_THAT(named, testing::StartsWith(R"({"Mails":[{"$type":"MailRewardIAP","MailObjectID":null,)"));
    EXPECT_TRUE(
        codec::fromJson<GetMailNewsResponseData>(named, Derived::Named)->Mails[0].as<MailRewardIAP>());
    // Read without Derived::Named, the same text gives a plain base record and the type name has
    // no effect.
    EXPECT_FALSE(codec::fromJson<GetMailNewsResponseData>(named)->Mails[0].as<MailReward>());
    // A name in the text is accepted only for a type that derives from the expected one.
    EXPECT_EQ(failureOf([] { codec::fromJson<PvMConfig>(R"({"$type":"MailReward"})", Derived::Named); }),
              "PvMConfig.$type: MailReward does not derive from PvMConfig");
}

TEST(Json, WritesTimesAsTextAndReadsThemBack) {
    // Only UTC times end in Z. Fractions go down to a tick of 100 nanoseconds, seven digits, and
    // lose their trailing zeros, so half a second is .5.
    struct {
        DateTime time;
        const char* text;
    } dates[] = {
        {DateTime::of(2024, 2, 29, 23, 59, 59, DateTime::Utc), "2024-02-29T23:59:59Z"},
        {DateTime(), "0001-01-01T00:00:00"},
        {DateTime::of(DateTime::Last), "9999-12-31T23:59:59.9999999"},
        {DateTime::of(2024, 1, 1) + TimeSpan{5 * TimeSpan::Second / 10}, "2024-01-01T00:00:00.5"},
    };
    for (auto& [time, text] : dates) {
        EXPECT_EQ(codec::toText(time), text);
        // Compares the raw bits, which is stricter than comparing the moment.
        EXPECT_EQ(codec::dateFromText(text)->bits, time.bits);
    }
    // The smallest value is one tick further from zero than the largest, 5808 against 5807 at the
    // end, so it cannot be written by negating it first.
    struct {
        int64_t ticks;
        const char* text;
    } spans[] = {
        {0, "00:00:00"},
        {-(TimeSpan::Day + TimeSpan::Second + 1), "-1.00:00:01.0000001"},
        {INT64_MAX, "10675199.02:48:05.4775807"},
        {INT64_MIN, "-10675199.02:48:05.4775808"},
    };
    for (auto& [ticks, text] : spans) {
        EXPECT_EQ(codec::toText(TimeSpan{ticks}), text);
        EXPECT_EQ(codec::spanFromText(text)->ticks, ticks);
    }
    // An offset tells a moment, whatever the local clock is.
    setenv("TZ", "Asia/Ho_Chi_Minh", 1);
    // The C library takes up the changed TZ only through this call.
    tzset();
    // 01:00 at +01:00 is midnight UTC, which the local clock at +07:00 shows as 07:00.
    auto local = *codec::dateFromText("2024-01-01T01:00:00+01:00");
    EXPECT_EQ(local.toUtc(), DateTime::of(2024, 1, 1));
    EXPECT_EQ(codec::toText(local), "2024-01-01T07:00:00+07:00");
    // Both readers must refuse each of these. The last is a well-formed span, but one day more
    // than the 10675199 that fit.
    for (auto* bad : {"", "2024-1-01", "2024-13-01", "2024-01-01T24:00:00", "2024-01-01T00:00:00z",
                      "0000-01-01", "10675200.00:00:00"}) {
        EXPECT_FALSE(codec::dateFromText(bad)) << bad;
        EXPECT_FALSE(codec::spanFromText(bad)) << bad;
    }
}

TEST(Json, EveryRecordSurvivesTheWayThereAndBack) {
    for (auto* type : allRecords()) {
        // The copy starts out blank, so whatever the reader loses shows up as a difference between
        // the two texts.
        AnyRecord record(*type), copy(*type);
        Samples(2, 2).fill(record.type(), record.value(), 3);
        std::string json = codec::toJson(record.type(), record.value(), Derived::Named);
        codec::fromJson(copy.type(), copy.value(), json, Derived::Named);
        EXPECT_EQ(codec::toJson(copy.type(), copy.value(), Derived::Named), json);
    }
}

}
