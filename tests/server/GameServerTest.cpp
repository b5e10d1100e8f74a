/*
 * Tests the whole server through its port: purchases, sign-ins, battles, quests, friends and
 * boards, and how it bears broken requests, damaged accounts and many connections. A test starts a
 * TestServer, signs in with a Caller and calls operations as a game does; what no operation shows
 * or sets is reached through between, which gives access to the store and the configuration. A
 * restart keeps the folder, so whatever is checked after it has come from the disk. Many numbers
 * rest on a new account with 5000 gold and 3 bandages, and on packs of 3 that cost 5 gold.
 */
#include "codec/Protobuf.h"
#include "config/model/Chests.h"
#include "config/model/Damage.h"
#include "config/model/Events.h"
#include "config/model/Leaderboards.h"
#include "config/model/Quests.h"
#include "config/model/api/Battle.h"
#include "config/rules/Find.h"
#include "config/rules/Tutorial.h"
#include "server/Events.h"
#include "server/Limits.h"
#include "server/Player.h"
#include "tests/support/server/Caller.h"
#include <ctime>
#include <gmock/gmock.h>
#include <poll.h>
#include <set>
#include <unistd.h>

using namespace game;
using namespace server;

// The cheapest purchase and the measure of many tests: one pack turns 3 bandages into 6 and 5000
// gold into 4995.
static Ref<BuyBoosterRequestData> bandages(int packs) {
    auto request = make<BuyBoosterRequestData>();
    request->BoosterID = 1;
    request->Amount = packs;
    return request;
}

TEST(GameServer, KeepsAccountsOverARestart) {
    TestServer server;
    Caller call(server);
    // 3 at the start and two packs of 3 make 9; twice 5 gold leaves 4990.
    EXPECT_EQ(call(api::BuyBooster, bandages(2))->Data->BoosterInfo->Amount, 3 + 2 * 3);
    EXPECT_EQ(call.gold(), 4990);
    server.restart();
    EXPECT_EQ(call.gold(), 4990) << "the token still opens the account";
}

TEST(GameServer, LetsNobodyElseReadItsAccounts) {
    TestServer server;
    auto file = server.folder() / "accounts.db";
    std::filesystem::permissions(file, std::filesystem::perms(0644));  // as an older server left it
    server.restart();
    // A request makes the server use its database, so that the journal files beside it exist when
    // their permissions are read.
    Caller(server).gold();
    for (auto* part : {"", "-wal", "-shm"})
        EXPECT_EQ(int(std::filesystem::status(file.native() + part).permissions()), 0600) << part;
}

// A server that starts over a damaged or lost file answers every request with a failure, or begins anew.
TEST(GameServer, DoesNotStartWithoutItsAccounts) {
    TestServer server;
    Caller(server).gold();
    // The space and the apostrophe in the name show whether the commands in the advice are quoted
    // well enough for a shell.
    auto folder = server.folder() / "Ann's accounts", copy = folder / "copy.db";
    std::filesystem::create_directory(folder);
    // The refusal is also tried as another user below, who has to be able to pass through this
    // folder.
    std::filesystem::permissions(server.folder(), std::filesystem::perms(0755));
    constexpr int Accounts = 60;
    server->between([&](Store& store, auto& config) {
        // Begins at 1 because the Caller above has already made the first of the 60 accounts.
        for (int i = 1; i < Accounts; ++i)
            store.save(newPlayer(config, store.newId(), "", DateTime::utcNow()));
        // Writes the accounts into one new file without a journal, so the copy can be damaged
        // while nothing else has it open.
        store.database.run("VACUUM INTO ?", copy.native());
    });
    server->stop();
    // Opens the copy as the server would. An empty text means that it was accepted; otherwise it
    // is the message for the operator.
    auto refusal = [&] {
        try {
            Database again(copy);
            return std::string();
        } catch (const std::runtime_error& failure) {
            return std::string(failure.what());
        }
    };
    auto overwrite = [&](std::streamoff at) {
        // Open for reading and writing, the file keeps its length and the rest of its bytes. Open
        // for writing alone, it would be emptied.
        std::fstream(copy, std::ios::in | std::ios::out | std::ios::binary).seekp(at)
            << std::string(64, '\xff');
    };
    EXPECT_EQ(refusal(), "");
    {
        using std::filesystem::perms;
        std::filesystem::permissions(copy, perms(0444));
        // The folder is closed as well, since SQLite puts its journal files beside the database.
        std::filesystem::permissions(folder, perms(0555));
        auto user = geteuid();
        if (!user) EXPECT_EQ(seteuid(65534), 0);  // who may write everything
        EXPECT_THAT(refusal(), testing::HasSubstr("must be able to write"));
        // The user is changed back first, because the permissions below can only be restored by
        // the owner or by root.
        EXPECT_EQ(seteuid(user), 0);
        std::filesystem::permissions(folder, perms(0755));
        std::filesystem::permissions(copy, perms(0644));
    }
    // The operator goes to the folder, and pastes the line below the words.
    auto follow = [&](std::string_view words) {
        // Asks for the advice anew each time, as it depends on the state the file is in now. The
        // result is 0 when both the change of folder and the command have succeeded.
        std::string advice = refusal();
        auto below = [&](std::string_view line) {
            // Finds the words, goes to the end of their line and takes the line after it.
            size_t begin = advice.find('\n', advice.find(line)) + 1;
            return advice.substr(begin, advice.find('\n', begin) - begin);
        };
        return std::system(
            ("(" + below("Go to its folder") + " && " + below(words) + ") >/dev/null 2>&1").c_str());
    };
    // A whole copy, which is put back further down before the next kind of damage.
    std::filesystem::copy_file(copy, folder / "COPY");
    auto accounts = [&] {
        Database again(copy);
        auto row = again.query("SELECT count(*) FROM player");
        return row.next() ? row.number(0) : 0;
    };
    std::vector<size_t> pages;
    {  // those of two accounts, and the first of a list of all
        std::stringstream file;
        // The raw bytes are searched for the id of each account. The position divided by 4096, the
        // size of a page, gives the page it lies on, counted from 0.
        file << std::ifstream(copy).rdbuf();
        Database whole(copy);
        for (auto row = whole.query("SELECT id FROM player ORDER BY id"); row.next();)
            pages.push_back(file.str().find("AccountID\":\"" + row.text(0)) / 4096);
        // SQLite counts its pages from 1, therefore the 1 is taken off.
        auto list = whole.query("SELECT rootpage - 1 FROM sqlite_schema WHERE name = 'worldBoard'");
        list.next();
        // Numbers 12 and 48 of the 60 in the order of their ids. Up to 12 accounts lie before
        // them, 35 between and 11 after. A rescue that lost the ones between would bring 23 at
        // most, fewer than the 30 that are asked for.
        pages = {pages[Accounts / 5], pages[Accounts * 4 / 5], size_t(list.number(0))};
    }
    for (size_t page : pages) overwrite(std::streamoff(page * 4096));
    follow("Or take what can be read");
    // Whether the first command reports success is left open, since it reads a damaged file. The
    // second has to succeed, as it puts the result in place.
    EXPECT_EQ(follow("Then put"), 0);
    EXPECT_GE(accounts(), Accounts / 2) << "also of those between the two";
    std::filesystem::copy_file(folder / "COPY", copy, std::filesystem::copy_options::overwrite_existing);
    // Only the first half of the file is left, and a quarter of the accounts, 15, has to come out
    // of it.
    std::filesystem::resize_file(copy, std::filesystem::file_size(copy) / 2);
    follow("Or take what can be read");
    EXPECT_EQ(follow("Then put"), 0);
    EXPECT_GE(accounts(), Accounts / 4) << "of the half that is left";
    const auto left = accounts();
    // The header of the file is gone but the pages behind it are whole. Here the first command is
    // enough: the accounts are counted without the second, and none may be missing.
    overwrite(0);
    follow("Or take what can be read");
    EXPECT_EQ(accounts(), left) << "only its first bytes were wrong";
    // A file that was never a database. There is nothing to rescue, and the commands must not
    // replace it with an empty one.
    std::ofstream(copy) << "My notes";
    follow("Or take what can be read");
    EXPECT_NE(follow("Then put"), 0) << "nothing can be";
    EXPECT_THAT(refusal(), testing::HasSubstr("not a database"));
    EXPECT_EQ(std::filesystem::file_size(copy), 8) << "and it is as it was";
    EXPECT_EQ(follow("Take a copy"), 0);
    EXPECT_EQ(follow("Then put"), 0);
    EXPECT_EQ(accounts(), Accounts);
    // SQLite takes a file of length 0 for a new database, and all players would begin anew without
    // a word. So it has to be refused here.
    std::filesystem::resize_file(copy, 0);
    EXPECT_THAT(refusal(), testing::HasSubstr("is empty"));
    std::filesystem::remove(copy);
    // A journal without its file shows that there were accounts. The server must not start with
    // none.
    std::ofstream(copy.native() + "-wal") << "a journal";
    EXPECT_THAT(refusal(), testing::HasSubstr("is missing"));
    EXPECT_EQ(follow("Take a copy"), 0);
    EXPECT_EQ(follow("Then put"), 0);
    EXPECT_EQ(accounts(), Accounts);
    // The journal that was left over has been moved into a folder beside the accounts and not
    // deleted.
    EXPECT_TRUE(std::ranges::any_of(std::filesystem::directory_iterator(folder), [](const auto& entry) {
        return std::filesystem::exists(entry.path() / "copy.db-wal");
    })) << "the file it belongs to may be found";
    overwrite(0);
    follow("Or begin anew");
    EXPECT_EQ(refusal(), "");
    std::filesystem::remove(copy);
    // A folder stands where the file should be, which has to fail as well.
    std::filesystem::create_directory(copy);
    EXPECT_NE(refusal(), "");
}

TEST(GameServer, ItsJournalBeginsAnewWhilePlayersCall) {
    TestServer server;
    // Writes that many notes of 30,000 characters and tells whether the journal has become longer.
    // A journal that is written again from its beginning keeps its size.
    auto grows = [&](int notes) {
        const auto journal = server.folder() / "accounts.db-wal";
        const auto size = file_size(journal);
        server->between([&](Store& store, auto&) {
            for (int i = 0; i < notes; ++i)
                store.note("he", "session", std::string(30'000, 'x'), DateTime::utcNow());
        });
        return file_size(journal) > size;
    };
    // 400 notes are 12 million characters, enough to make the journal long. Afterwards small
    // writes of 150,000 go on every tenth of a second, for 30 seconds at most, until one of them
    // fits into the space that is there.
    EXPECT_TRUE(grows(400));
    int tries = 0;
    while (grows(5) && ++tries < 300) usleep(100'000);
    EXPECT_LT(tries, 300);
}

TEST(GameServer, CarriesOutTheSameRequestOnce) {
    TestServer server;
    Caller call(server);
    call.id = "purchase 1";
    EXPECT_EQ(call(api::BuyBooster, bandages(1))->Data->BoosterInfo->Amount, 6);
    server.restart();
    // The same id after a restart: the answer is given again and nothing is bought. So the three
    // requests cost two packs, 10 gold.
    EXPECT_EQ(call(api::BuyBooster, bandages(1))->Data->BoosterInfo->Amount, 6);
    call.id = "purchase 2";
    EXPECT_EQ(call(api::BuyBooster, bandages(1))->Data->BoosterInfo->Amount, 9);
    EXPECT_EQ(call.gold(), 5000 - 2 * 5);
    // A game that has changed accounts may give the same order under the same id.
    Caller other(server, "deviceID=other");
    other.id = call.id;
    EXPECT_EQ(other(api::BuyBooster, bandages(1))->Data->BoosterInfo->Amount, 6);
    EXPECT_EQ(other.gold(), 5000 - 5);
}

// Whoever has forgotten a rule finds it in the log, in which nobody else can write lines of his own.
TEST(GameServer, NamesEachOperationWithoutARuleOnce) {
    TestServer server;
    httplib::Client line("127.0.0.1", server->port());
    testing::internal::CaptureStderr();
    // The path that comes twice is logged once. The last one contains an encoded line break and
    // must leave nothing in the log, where it would look like a line of its own.
    for (auto* path : {"/api/weapon/Engrave/", "/api/weapon/Engrave/", "/api/%0AThere%20is%20a%20fire"})
        EXPECT_EQ(line.Get(path)->status, 404);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "There is no rule for /api/weapon/Engrave/\n");
}

TEST(GameServer, OpensOnlyAccountsOfTheDeviceOrSignIn) {
    TestServer server;
    Caller mine(server, "deviceID=mine"), other(server, "deviceID=other&accountID=x");
    auto idOf = [&](Caller& call) {
        return server->between([&](Store& store, GameConfig&) { return store.entryOf(call.token)->player; });
    };
    Text me = idOf(mine);
    EXPECT_NE(idOf(other), me);
    // Names the other's account but comes from a device that does not own it, and is not let in.
    other.enter("deviceID=other&accountID=" + std::string(me.view()));
    EXPECT_NE(idOf(other), me) << "knowing an account's id is not enough";

    auto link = make<LinkDeviceToSocialRequestData>();
    // The space and the & have a meaning in an address. They are written as %20 and %26 below, and
    // have to arrive as they were linked.
    link->SocialID = "a friend & co";
    link->ConnectSocialType = ConnectSocialType::Facebook;
    EXPECT_EQ(mine(api::LinkDeviceToSocial, link)->ReturnCode, ReturnCode::OK);
    // The sign-in opens the account on a device that has never had it. The device then owns two:
    // its own first one and this.
    other.enter("deviceID=other&facebookID=a%20friend%20%26%20co&accountID=" + std::string(me.view()));
    EXPECT_EQ(idOf(other), me);
    EXPECT_EQ(server->between([](Store& store, auto&) { return store.playersOf("other").size(); }), 2)
        << "the device may choose between its accounts";

    mine.token = "made up";
    // An unknown token gets no answer to read, only the status 401.
    EXPECT_EQ(mine(api::BuyBooster, bandages(1)), nullptr);
    EXPECT_EQ(mine.status, 401);
}

// Each request fails for a reason of its own: a locked item, 500,000 gold for 100,000 packs, a
// negative amount, no data at all, and JSON that breaks off. The gold at the end shows that none
// of them was carried out in part.
TEST(GameServer, LeavesNothingBehindOfARefusedRequest) {
    TestServer server;
    Caller call(server);
    auto request = make<BuyTurretRequestData>();
    request->ItemID = 2;
    request->CashBy = true;
    EXPECT_EQ(call(api::BuyTurret, request)->ReturnCode, ReturnCode::LockedItem);
    EXPECT_EQ(call(api::BuyBooster, bandages(100'000))->ReturnCode, ReturnCode::NotEnoughGold);
    EXPECT_EQ(call(api::BuyBooster, bandages(-1))->ReturnCode, ReturnCode::AmountOutOfBounds);
    EXPECT_EQ(call(api::BuyBooster, Ref<BuyBoosterRequestData>())->ReturnCode, ReturnCode::InvalidArguments);
    // Sent as raw text, since a proper request could not be broken like this. The failure comes as
    // a ReturnCode in the body.
    EXPECT_NE(call.post(api::BuyBooster, "{\"Data\":[").find("\"ReturnCode\":400"), std::string::npos);
    EXPECT_EQ(call.gold(), 5000);
}

TEST(GameServer, MisbehavesAsItIsTold) {
    // A status of 0 means that no HTTP answer came at all. The last field tells whether the
    // purchase was made, which the game cannot see when only the answer was lost.
    struct Case {
        Trouble::Kind kind;
        int value, status;
        const char* answer;  // begins with it
        bool isBought;
    };
    // The cases differ in when the trouble comes: CutBefore loses the request and nothing is
    // bought, while CutAfter, NoData and Plain buy first, which leaves 4995 gold.
    for (Case c : std::initializer_list<Case>{{Trouble::Empty, 0, 200, "", false},
                                              {Trouble::Status, 503, 503, "", false},
                                              {Trouble::Token, 0, 401, "", false},
                                              {Trouble::Code, 650, 200, "{\"ReturnCode\":650,", false},
                                              {Trouble::WrongShape, 0, 200, "{\"ReturnCode\":\"", false},
                                              {Trouble::NotJson, 0, 200, "<", false},
                                              {Trouble::CutBefore, 0, 0, "", false},
                                              {Trouble::CutAfter, 0, 0, "", true},
                                              {Trouble::NoData, 0, 200, "{\"ReturnCode\":200,", true},
                                              {Trouble::Plain, 0, 200, "{\"ReturnCode\":200,", true}}) {
        SCOPED_TRACE(int(c.kind));
        TestServer server;
        Caller call(server);
        server->troubles.set("BuyBooster", {c.kind, c.value});
        std::string request = "{\"Data\":{\"BoosterID\":1,\"Amount\":1,\"CashBy\":false}}";
        std::string answer = call.post(api::BuyBooster, request);
        EXPECT_EQ(call.status, c.status);
        // Checked apart because every text starts with an empty one: the next line alone would
        // accept any answer where none is expected.
        EXPECT_EQ(answer.empty(), !*c.answer);
        EXPECT_TRUE(answer.starts_with(c.answer)) << answer;
        EXPECT_EQ(call.gold(), c.isBought ? 4995 : 5000);
        EXPECT_FALSE(call.post(api::BuyBooster, request).empty()) << "only one request was to fail";
    }
}

TEST(GameServer, HandsOutDataFilesAndNothingElse) {
    TestServer server;
    httplib::Client http("127.0.0.1", server->port());
    auto file = http.Get("/dlc/stonepike/0.0.2/android/shared_data.bytes");
    ASSERT_TRUE(file);
    EXPECT_EQ(codec::decode<GameConfig>(file->body)->Weapons.size(), 5);
    // HEAD has to announce the length of the file although it sends no body.
    auto probe = http.Head("/dlc/stonepike/0.0.2/android/shared_data.bytes");
    EXPECT_EQ(probe->get_header_value("Content-Length"), std::to_string(file->body.size()));
    // The slashes are encoded, so they become part of the path only after decoding. They must not
    // lead out of the folder.
    for (auto* address :
         {"/dlc/android/..%2Faccounts.db", "/dlc/android/%2Fetc%2Fpasswd", "/dlc/android/none"})
        EXPECT_EQ(http.Get(address)->status, 404) << address;
    // Longer than the 255 bytes that file systems usually allow for a name, so looking for it is
    // an error of its own, which has to end as 404 too.
    EXPECT_EQ(http.Get("/dlc/android/" + std::string(300, 'x'))->status, 404) << "no file is called so";
    EXPECT_EQ(http.Get("/country")->body, "VN\n");
}

TEST(GameServer, BringsRivalsToTheBoardsOnce) {
    TestServer server(true);
    Caller call(server);
    server->between([&](Store& store, auto&) {
        auto player = store.load(store.entryOf(call.token)->player);
        player->info().NickName = "me";
        player->info().Region = "Norway";
        store.save(player);
    });
    // The request is JSON, but the board in the answer is Protobuf, carried as bytes in the Data
    // of the JSON envelope.
    auto board = [&](int map) {
        auto text = call.post(api::GetLeaderboardWorld, R"({"Data":{"Score":)" + std::to_string(map) + "}}");
        return codec::decode<GetLeaderboardResponseData>(
            viewOf(codec::fromJson<HttpResponse<Bytes>>(text)->Data));
    };
    auto first = board(0);
    int count = first->Leaderboards.size();
    // Ranks count from 0, so the last of the list has the rank count - 1.
    ASSERT_EQ(first->PlayerInfo->Rank, count - 1) << "the player begins last, but on the list";
    auto& next = first->Leaderboards[count - 2];
    EXPECT_EQ(next->CountryName, "Norway");
    EXPECT_LT(next->RankPoint, 10) << "and can soon overtake somebody";
    EXPECT_GT(first->Leaderboards[0]->RankPoint, 300);
    EXPECT_LT(board(3)->Leaderboards.size(), count) << "fewer have come far";
    server->between([&](Store& store, auto&) {
        // The rivals are accounts in the store like any other and have at least the points that
        // the board shows for them.
        for (auto& rival : first->Leaderboards)
            if (rival->AccountId != first->PlayerInfo->AccountId)
                EXPECT_GE(store.load(rival->AccountId)->Profile->HighestRankPoint, rival->RankPoint);
    });
    // Asking again finds the same rivals and adds no more.
    EXPECT_EQ(board(0)->Leaderboards.size(), count);
}

TEST(GameServer, BringsARecruitFriends) {
    TestServer server(true);
    Caller call(server);
    auto name = make<UpdateNicknameAndRegionRequestData>();
    name->Nickname = "Quill";
    name->Region = "Norway";
    name->AvatarId = -1;
    call(api::UpdateNicknameAndRegion, name);
    auto count = [&](FriendType state) {
        auto friends = call(api::GetFriend)->Data->Friends;
        return std::ranges::count(friends.span(), state, [](auto& player) { return player->State; });
    };
    // The three requests were brought by the naming, not by this look at the list.
    EXPECT_EQ(count(FriendType::Request), 3);

    auto suggested = call(api::SearchFriend, make<SearchFriendRequestData>())->Data->Friends;
    ASSERT_GT(suggested.size(), 5);
    for (auto& player : suggested) EXPECT_EQ(player->State, FriendType::None);
    auto request = make<AddFriendRequestData>();
    request->FriendID = suggested[0]->AccountId;
    request->State = FriendType::Pending;
    EXPECT_EQ(call(api::AddFriend, request)->Data->Friend->State, FriendType::Pending);
    // The friend who was asked has accepted by the time the list is fetched again.
    EXPECT_EQ(count(FriendType::Acept), 1) << "who was asked has agreed since";
    request->FriendID = "AcceptAll";
    call(api::AddFriend, request);
    // This id accepts all open requests at once: 3 of them and the one friend from before make 4.
    EXPECT_EQ(count(FriendType::Acept), 4);
}

TEST(GameServer, NeighboursAskWhomTheTutorialHasNamedOnce) {
    TestServer server(true);
    Caller call(server);
    server->between([&](Store& store, auto&) {
        auto player = store.load(store.entryOf(call.token)->player);
        // The name is set in the store, so this account becomes a recruit with a name without the
        // call that the test before uses.
        player->info().NickName = "Recruit-1";
        return store.save(player), 0;
    });
    auto change = make<UpdateNicknameAndRegionRequestData>();
    change->Region = "Norway";
    change->AvatarId = change->BorderId = -1;
    call(api::UpdateNickNameAndRegionWithGold, change);
    EXPECT_EQ(call(api::GetFriend)->Data->Friends.size(), 3);
    auto all = make<UnFriendRequestData>();
    all->FriendID = "DeclineAll";
    call(api::UnFriend, all);
    auto country = make<UpdateCountryRequestData>();
    country->Code = "VN";
    EXPECT_EQ(call(api::UpdateRegion, country)->Data->Name, "Vietnam");
    // All three were declined, and a second change of the region must not bring others.
    EXPECT_EQ(call(api::GetFriend)->Data->Friends.size(), 0);
}

TEST(GameServer, TellsNobodyWhatSignsInAndForgetsAReplacedSignIn) {
    TestServer server;
    Caller mine(server, "deviceID=mine"), other(server, "deviceID=other");
    auto idOf = [&](Caller& call) {
        return server->between([&](Store& store, GameConfig&) { return store.entryOf(call.token)->player; });
    };
    auto link = make<LinkDeviceToSocialRequestData>();
    link->ConnectSocialType = ConnectSocialType::Facebook;
    // The second sign-in takes the place of the first. Both ids contain the word "secret", so one
    // search in the answer below covers them both.
    for (auto* id : {"first-secret", "second-secret"}) {
        link->SocialID = id;
        mine(api::LinkDeviceToSocial, link);
    }
    auto request = make<GetOtherProfileRequestData>();
    request->AccountId = idOf(mine);
    auto profile = other(api::GetOtherProfile, request);
    ASSERT_TRUE(isOk(profile));
    EXPECT_EQ(codec::toJson(profile).find("secret"), std::string::npos);
    // The replaced sign-in must no longer open the account it was once linked to.
    other.enter("deviceID=other&facebookID=first-secret");
    EXPECT_NE(idOf(other), idOf(mine));
}

TEST(GameServer, TurnsAwayWhatIsTooLargeOrNoText) {
    TestServer server;
    Caller call(server);
    // 0 stands for a connection that ended without an answer, so a crash cannot pass for a
    // refusal.
    auto statusOf = [](const httplib::Result& answer) { return answer ? answer->status : 0; };
    EXPECT_EQ(statusOf(call.http.Get("/api/token/get?deviceID=%ff")), 400);
    EXPECT_EQ(statusOf(call.http.Get("/api/token/get?deviceID=" + std::string(500, 'x'))), 400);
    EXPECT_EQ(statusOf(call.http.Get("/android/shared_data.bytes", {{"Range", "bytes=0-,0-,0-"}})), 416);
    // Spaces shrink to very little when packed. The limit has to hold for the size after
    // unpacking.
    call.post(api::LogSessionInfo, std::string(4 * LargestBody, ' '));
    EXPECT_EQ(call.status, 413) << "small when packed";
    for (api::Row raw : {api::Row(api::CheckBan), api::Row(api::GetBotName)}) {
        call.post(raw, "\xff\xff\xff");
        EXPECT_EQ(call.status, 400) << raw.path;
    }

    // The body as a whole is allowed, but this one text in it grows to twice the longest that is
    // accepted.
    std::string weapons = "{\"Data\":\"";
    while (weapons.size() < 2 * LongestText) weapons += "CgAKAAoA";  // three that did nothing
    EXPECT_TRUE(call.post(api::BattleResult, weapons + "\"}").starts_with("{\"ReturnCode\":400,"));

    auto name = make<UpdateNicknameAndRegionRequestData>();
    name->Nickname = "Quill";
    // Too long, much too long, not UTF-8, and with markup that would change how the name is shown
    // to others.
    for (auto& region : {std::string(200, 'x'), std::string(20'000, 'x'), std::string("\xff"),
                         std::string("<size=90>Norway")}) {
        name->Region = region;
        EXPECT_FALSE(isOk(call(api::UpdateNicknameAndRegion, name))) << region.size();
    }
    EXPECT_EQ(call.gold(), 5000) << "the account still opens";
}

// Accepts characters of one to four bytes. The second list has a sample of what the standard
// forbids: bytes that cannot begin a character, a form longer than needed, one that breaks off, a
// surrogate, and a value beyond the last one of Unicode.
TEST(GameServer, KnowsUtf8) {
    for (auto* text : {"", "plain", "Việt", "\xf0\x9f\x98\x80"}) EXPECT_TRUE(isUtf8(text)) << text;
    for (auto* text : {"\xff", "\x80", "\xc0\x80", "\xe1\xbb", "\xed\xa0\x80", "\xf4\x90\x80\x80"})
        EXPECT_FALSE(isUtf8(text));
}

// Sends a battle as a game does: Protobuf inside the bytes of a JSON envelope, and the answer is
// unpacked the same way.
static Ref<BattleResultResponseData> report(Caller& call, const Ref<BattleResultRequestData>& battle) {
    auto envelope = make<HttpRequest<Bytes>>();
    envelope->Data = toBytes(codec::encode(battle));
    auto answer = codec::fromJson<HttpResponse<Bytes>>(call.post(api::BattleResult, codec::toJson(envelope)));
    return codec::decode<BattleResultResponseData>(viewOf(answer->Data));
}

// The minute serves as the name of a battle, because the server knows a battle by its start. The
// same minute is the same battle reported again, and a new minute is a new battle. The amount is
// paid as cash, experience and rank points alike.
static Ref<BattleResultResponseData> report(Caller& call, int minute, int amount, int seconds = 0,
                                            List<Ref<KillInfo>> kills = nullptr, ModeType mode = {},
                                            int map = 0) {
    auto battle = make<BattleResultRequestData>();
    battle->ModeType = mode;
    battle->BetIndex = map;
    battle->StartTimeUTC = DateTime::fromUnixSeconds(1e9 + 60 * minute);
    battle->EndTimeUTC = battle->StartTimeUTC.addSeconds(seconds);
    battle->Cash = battle->Exp = battle->RankPoint = amount;
    battle->KillInfos = kills;
    return report(call, battle);
}

TEST(GameServer, PaysEachBattleOnceAndNeverIntoTheNegative) {
    TestServer server;
    Caller call(server);
    auto before = report(call, 0, 0)->NewCash;
    // Four reports and the one below tell of two battles only, minutes 1 and 2, so the cash grows
    // by 200 and not by 500.
    for (int minute : {1, 1, 2, 1}) report(call, minute, 100);
    EXPECT_EQ(report(call, 2, 100)->NewCash, before + 200);

    // 227 battles of 10 million are 2.27 billion, more than a signed number of 32 bits can hold.
    // All three totals have to stop at 2 billion instead.
    for (int minute = 3; minute < 230; ++minute) report(call, minute, 10'000'000);
    server->between([&](Store& store, GameConfig&) {
        auto player = store.load(store.entryOf(call.token)->player);
        for (int64_t total :
             {player->info().Cash, int64_t(player->info().Exp), int64_t(player->info().Rank->RankPoint)})
            EXPECT_EQ(total, 2'000'000'000);
        return 0;
    });
    // Minute 200 was paid long before the last report, so comparing with the latest battle alone
    // would not notice it.
    EXPECT_EQ(report(call, 200, 100)->EXP, 0) << "also when others have come since";
}

TEST(GameServer, ALessonPaysForItsFirstWinOnly) {
    ShippedConfiguration shipped;
    TestServer server;
    Caller call(server);
    int minute = 0;
    auto win = [&](int lesson) {
        auto battle = make<BattleResultRequestData>();
        battle->ModeType = ModeType::Tutorial;
        // Each win gets a minute of its own. Otherwise the repeated lessons would be turned away
        // as the same battle, and the rule for lessons would not be tested.
        battle->StartTimeUTC = battle->EndTimeUTC = DateTime::fromUnixSeconds(1e9 + 60 * ++minute);
        battle->IsLastManStanding = true;
        battle->CurrentProgress = lesson;
        // The game sends the experience it has worked out, here the pay that the configuration
        // names for this lesson.
        battle->Exp = server->between(
            [&](Store&, GameConfig& config) { return lessonPay(config, lesson, RewardType::Exp); });
        report(call, battle);
        return server->between([&](Store& store, GameConfig&) {
            auto player = store.load(store.entryOf(call.token)->player);
            int tickets = 0;
            for (auto& owned : player->Tickets) tickets += owned->Amount;
            return std::array{int(player->info().Cash), player->info().Exp, tickets};
        });
    };
    for (int lesson : {0, 1}) win(lesson);
    // The two are worked out from left to right, so before holds the state after lesson 2 and
    // after the one after lesson 3.
    const auto before = win(2), after = win(3);
    for (size_t i = 0; i < after.size(); ++i) EXPECT_GT(after[i], before[i]) << "cash, experience, tickets";
    for (int lesson : {0, 3}) EXPECT_EQ(win(lesson), after) << "lesson " << lesson << " was won before";
}

TEST(GameServer, ABattleCountsForItsOwnQuestsOnly) {
    TestServer server;
    Caller call(server);
    int minute = 0;
    // Gives quest 2 the kind to be tested, sets its progress back, and reports two battles with 4
    // kills each, one of them a head shot.
    auto twoBattles = [&](KillsType kind) {
        auto quests = [&](auto use) {
            return server->between([&](Store& store, GameConfig& config) {
                for (auto& info : config.QuestInfos)
                    if (info->Id == 2) info->Type = int(kind);  // ten kills
                auto player = store.load(store.entryOf(call.token)->player);
                // The function works on the loaded quest and the player is saved afterwards, so
                // the same helper can both set the progress and read it.
                int progress = use(*find(player->MainQuests, &QuestPlayer::QuestInfoID, 2));
                store.save(player);
                return progress;
            });
        };
        quests([](auto& quest) { return quest.Done = quest.Progress = 0; });
        for (int i = 0; i < 2; ++i) {
            auto kills = make<KillInfo>();
            kills->Kill = 4;
            kills->HeadShot = 1;
            report(call, ++minute, 0, 0, {kills});
        }
        return quests([](auto& quest) { return quest.Progress; });
    };
    // Kills add up to 8 over both battles. Those in a single battle stay at the 4 of one battle,
    // and the head shots make 2.
    EXPECT_EQ(twoBattles(KillsType::KillPeople), 8);
    EXPECT_EQ(twoBattles(KillsType::KillPeopleInABattle), 4);
    EXPECT_EQ(twoBattles(KillsType::KillHeadShot), 2);

    server->between([&](Store& store, GameConfig&) {
        auto player = store.load(store.entryOf(call.token)->player);
        player->DailyQuests = {make<QuestPlayer>(), make<QuestPlayer>(), make<QuestPlayer>()};
        // Two of the three are done, and the big reward needs them all.
        player->DailyQuests[0]->Done = player->DailyQuests[1]->Done = true;
        store.save(player);
        return 0;
    });
    EXPECT_EQ(call(api::ClaimBigQuest, make<ClaimRewardsBigQuestRequestData>())->ReturnCode,
              ReturnCode::UnfinishedQuest);
}

TEST(GameServer, AnExchangedQuestComesBackOnThatDayOnlyWhenThereIsNoOther) {
    // Of 6 quests 4 are dealt, which leaves 2 new ones. The first and the second exchange can
    // bring those, and the third has to bring one that the player has had.
    constexpr int Quests = 6, Exchanges = 3;  // a day begins with four
    constexpr int Players = 8;                // to half of them it would come back sooner by chance
    ShippedConfiguration shipped;
    TestServer server;
    server->between([](Store&, GameConfig& config) {
        while (config.DailyQuests.size() > Quests) config.DailyQuests.removeAt(Quests);
        for (auto& quest : config.DailyQuests) quest->LevelMin = 1;
        return 0;
    });
    for (int player = 0; player < Players; ++player) {
        Caller call(server, "deviceID=phone" + std::to_string(player));
        call.post(api::GetDailyQuest, R"({"Data":{}})");
        std::set<int> had;
        for (int exchange = 1; exchange <= Exchanges; ++exchange) {
            auto quests = server->between([&](Store& store, GameConfig&) {
                return store.load(store.entryOf(call.token)->player)->DailyQuests;
            });
            // Collects what the player has before the exchange, so that quests given away earlier
            // stay in the set.
            for (auto& quest : quests) had.insert(quest->ID);
            auto request = make<ChangeDailyQuestRequestData>();
            request->ID = quests[0]->ID;
            request->InfoID = quests[0]->QuestInfoID;
            request->AttributeID = quests[0]->QuestAttributeID;
            request->AdUnitID = "unit" + std::to_string(exchange);
            auto reply = call(api::ChangeDailyQuest, request);
            ASSERT_EQ(reply->ReturnCode, ReturnCode::OK) << exchange;
            EXPECT_EQ(had.contains(reply->Data->ID), exchange == Exchanges) << exchange;
        }
    }
}

// Three battles of 100 seconds are 300 seconds or 5 minutes. Rounded down one by one they would
// count as 3.
TEST(GameServer, SecondsThatFillNoMinuteOfAQuestCountWithTheNextBattle) {
    constexpr int FightForMinutes = 10;
    ShippedConfiguration shipped;
    TestServer server;
    Caller call(server);
    auto played = [&] {
        return server->between([&](Store& store, GameConfig& config) {
            auto player = store.load(store.entryOf(call.token)->player);
            dealMainQuests(*player, config);
            store.save(player);
            return find(player->MainQuests, &QuestPlayer::ID, FightForMinutes)->Progress;
        });
    };
    // This first look deals the quest, so it has to come before the battles that are to count for
    // it.
    EXPECT_EQ(played(), 0);
    // The battles start 120 seconds apart and last 100, so they do not overlap.
    for (int minute : {0, 2, 4}) report(call, minute, 0, 100);
    EXPECT_EQ(played(), 5);
}

TEST(GameServer, GivesStarsOnlyForMissionsThatExist) {
    TestServer server;
    Caller call(server);
    auto run = make<UpdateLeaderBoardDunecrestRequestData>();
    run->Star = 3;
    // Only mission 1 exists. The other numbers are zero, negative or out of range, and the total
    // stays at the 3 stars of the first.
    for (int id : {1, 0, 10, -9, 9991, 99000}) {
        run->DunecrestId = id;
        call(api::UpdateLeaderBoardDunecrest, run);
    }
    EXPECT_EQ(server->between([&](Store& store, auto&) {
        return store.load(store.entryOf(call.token)->player)->info().DunecrestStart;
    }),
              3);
}

static void say(int line, std::string_view text) { send(line, text.data(), text.size(), MSG_NOSIGNAL); }

TEST(GameServer, ManySilentConnectionsKeepNobodyOut) {
    for (auto* letter : {"", "G"}) {  // or they say one a second
        TestServer server;
        std::vector<pollfd> lines;
        // Five more lines than the server bears in silence, so it has to close some of them before
        // others can be served.
        while (lines.size() < HttpServer::MostSilent + 5)
            lines.push_back({.fd = lineTo(server->port()), .events = POLLIN});
        // The poll wakes up when a line can be read, which here means that the server has closed
        // or answered it. Each round without that takes a second.
        int seconds = 0;
        do
            for (auto& line : lines) say(line.fd, letter);
        while (!poll(lines.data(), lines.size(), 1000) && ++seconds < 30);
        EXPECT_LT(seconds, 30) << "some have ended for the last";
        // A player who comes now still gets in, although none of the lines above has been closed
        // from this side.
        EXPECT_EQ(Caller(server).gold(), 5000);
        for (auto& line : lines) close(line.fd);
    }
}

TEST(GameServer, WhoSpeaksAfterALongSilenceIsHeardOut) {
    TestServer server;
    std::vector<int> lines;
    auto answerTo = [](int line, std::string_view text) {
        say(line, text);
        char answer[1000];
        return std::string(answer, size_t(std::max<ssize_t>(0, recv(line, answer, sizeof answer, 0))));
    };
    // A HEAD request has an answer without a body, so one read empties the line and leaves it open
    // and idle.
    auto open = [&] { answerTo(lines.emplace_back(lineTo(server->port())), "HEAD / HTTP/1.1\r\n\r\n"); };
    while (lines.size() < HttpServer::MostSilent) open();
    // Only the head of the request is sent. The server says 100 and waits for 2 more bytes, which
    // makes this line busy though it is the oldest.
    EXPECT_THAT(answerTo(lines[0], "POST / HTTP/1.1\r\nExpect: 100-continue\r\nContent-Length: 2\r\n\r\n"),
                testing::StartsWith("HTTP/1.1 100"));
    for (int i = 0; i < 5; ++i) open();  // for whom others have to go
    // Others had to make room, but not the one in the middle of a request. 404 is the answer to
    // the whole request, so its body has been read.
    EXPECT_THAT(answerTo(lines[0], "{}"), testing::StartsWith("HTTP/1.1 404"));
    for (int line : lines) close(line);
}

TEST(GameServer, NoRequestMakesAnAccountGrowWithoutEnd) {
    TestServer server;
    Caller call(server);
    auto player = [&] {
        return server->between(
            [&](Store& store, auto&) { return store.load(store.entryOf(call.token)->player); });
    };
    auto run = make<UpdateLeaderBoardDunecrestRequestData>();
    run->DunecrestId = 1;
    run->Star = 3;
    // Four places for three stars, more than a run can have.
    run->StarPos = {0, 1, 2, 2};
    EXPECT_EQ(call(api::UpdateLeaderBoardDunecrest, run)->ReturnCode, ReturnCode::AmountOutOfBounds);
    // Maps 100 to 104 are not in the configuration. A best time kept for each invented number
    // would let the account grow with every report.
    for (int map = 0; map < 5; ++map)
        report(call, map, 0, 60, nullptr, ModeType::RankDunecrestSolo, 100 + map);
    EXPECT_EQ(player()->Profile->BestTimeEnd.size(), 0) << "there are no such maps";

    server->between([](Store& store, auto&) {
        Database::Transaction transaction(store.database);
        // Goes up to and including AnswersKept, which makes one more than are kept. The oldest, 0,
        // has to give way, and 1 is then the first that is left.
        for (int i = 0; i <= AnswersKept; ++i)
            store.keepAnswer("he", std::to_string(i), "done", DateTime::fromUnixSeconds(1e9 + i));
        EXPECT_FALSE(store.answered("he", "0"));
        EXPECT_TRUE(store.answered("he", "1"));
        return 0;
    });

    // Whatever else may fill it.
    server->between([](Store& store, auto&) {
        // Puts a megabyte of text into the account, so that it has reached its limit before the
        // requests below.
        return store.database.execute("UPDATE player SET state = json_set(state, '$.News[0].Message',"
                                      " printf('%.*c', 1048576, 'x'))"),
               0;
    });
    server->between([&](Store& store, auto&) {
        auto letter = make<MailReward>();
        letter->MailObjectID = "place";
        store.post(store.entryOf(call.token)->player, letter);
    });
    auto name = make<UpdateNicknameAndRegionRequestData>();
    name->Nickname = "Quill";
    name->AvatarId = -1;
    // The naming is refused because the account is too large to take more in, while a purchase,
    // which hardly adds anything, still works.
    EXPECT_EQ(call(api::UpdateNicknameAndRegion, name)->ReturnCode, ReturnCode::AmountOutOfBounds);
    EXPECT_TRUE(isOk(call(api::BuyBooster, bandages(1)))) << "it is still played";
    EXPECT_EQ(call.gold(), 4995);
}

TEST(GameServer, WhoeverCallsOnManyLinesHoldsUpOthersByOneCallAtATime) {
    TestServer server;
    Caller large(server), other(server, "deviceID=other");
    std::string id;  // of the other's account, which all may know
    server->between([&](Store& store, auto&) {
        id = store.entryOf(other.token)->player.str();
        // Both accounts are put under a device that is called like the other's account, which the
        // third way below uses to sign in.
        for (auto& token : {large.token, other.token}) store.addDevice(id, store.entryOf(token)->player);
        // Makes all accounts large but the other's own, so that loading one of them takes
        // noticeable time and the other's call stays small.
        store.database.execute("UPDATE player SET state = json_set(state, '$.News[0].Message',"
                               " printf('%.*c', 300000, 'x')) WHERE id <> (SELECT player FROM device"
                               " WHERE id = 'other')");
        return 0;
    });
    std::atomic<int> answers;
    // Three things to ask for without end: the own account, a new account for an invented device
    // each time, and a sign-in for a device with large accounts.
    const std::function<void(Caller&)> ways[] = {
        [](Caller& call) { call.gold(); },
        [&](Caller& call) { call.enter("deviceID=invented" + std::to_string(answers)); },
        [&](Caller& call) { call.enter("deviceID=" + id); }};
    for (auto& ask : ways) {
        constexpr int Lines = 16;
        answers = 0;
        std::atomic<bool> isOver = false;
        std::vector<std::jthread> callers;
        for (int i = 0; i < Lines; ++i)
            callers.emplace_back([&] {
                for (Caller call(server); !isOver; ++answers) ask(call);
            });
        while (answers < Lines) std::this_thread::yield();
        std::array<int, 15> meanwhile;
        for (int& answered : meanwhile) {
            // Counts how many calls of the crowd are finished while the other player waits for a
            // single one of his.
            const int before = answers;
            other.gold();
            answered = answers - before;
        }
        std::ranges::sort(meanwhile);
        // The middle of 15 measurements, so a few odd ones do not matter. It has to be below 5,
        // while waiting behind all the lines would cost about 16.
        EXPECT_LT(meanwhile[meanwhile.size() / 2], Lines / 3);
        isOver = true;
    }
}

TEST(GameServer, ALookAtTheAccountAgainWritesNothing) {
    TestServer server;
    Caller call(server);
    // Changes counts the rows that were written since the database was opened, so two equal
    // numbers mean that the look between them wrote nothing.
    auto changesAfterALook = [&] {
        EXPECT_EQ(call.http.Get("/" + std::string(api::GetAccount.path), call.headers())->status, 200);
        return server->between([](Store& store, auto&) { return store.database.changes(); });
    };
    // The first look may still write something, so the count is taken after it and compared with
    // that after the second.
    const auto before = changesAfterALook();
    EXPECT_EQ(changesAfterALook(), before);
}

// Everybody waits for them. Each takes some hundredths of a second; going through all for each took many.
TEST(GameServer, ListsOfManyPlayersTakeNoLongerThanTheyAre) {
    TestServer server;
    Caller call(server);
    server->between([&](Store& store, GameConfig& config) {
        // One transaction for the thousand accounts; writing each to the disk alone would take
        // much longer.
        Database::Transaction transaction(store.database);
        for (int i = 0; i < 1000; ++i) {
            auto other = newPlayer(config, "other" + std::to_string(i), "", DateTime::utcNow());
            store.save(other);
            store.befriend(store.entryOf(call.token)->player, FriendType::Request, other->info().AccountID,
                           FriendType::Pending);
            store.addDevice("phone", other->info().AccountID);
        }
        // The device now has a thousand accounts, but the list for it stops at MostAccounts.
        EXPECT_EQ(store.playersOf("phone").size(), MostAccounts);
        transaction.commit();
        return 0;
    });
    auto board = make<GetLeaderboardFriendRequestData>();
    board->FriendsFacebookID = List<Text>::empty();
    // Far more friends than a list may name. The request has to be refused before they are looked
    // up one by one.
    for (int i = 0; i < 27'000; ++i) board->FriendsFacebookID.add("f" + std::to_string(i));
    auto all = make<AddFriendRequestData>();
    all->FriendID = "AcceptAll";
    // The server runs in this same process, so its work is included in the measured time.
    const auto start = std::clock();  // of the processor: other programs do not count
    EXPECT_EQ(call(api::GetLeaderboardFriend, board)->ReturnCode, ReturnCode::BadRequest);
    EXPECT_EQ(call(api::AddFriend, all)->Data->Friends.size(), 1000);
    std::string weapons = "{\"Data\":\"";
    for (int i = 0; i < 1000; ++i) weapons += "CgAKAAoA";  // three that did nothing
    for (int i = 0; i < 200; ++i) call.post(api::BattleResult, weapons + "\"}");
    EXPECT_LT(double(std::clock() - start) / CLOCKS_PER_SEC, 1);
}

TEST(GameServer, ListsOfPlayersAreInOrderAlsoAmongEquals) {
    TestServer server;
    server->between([&](Store& store, GameConfig& config) {
        // Sorted by the negative points and then by the id, which is the order the store has to
        // keep: the most points first, and equals by their id.
        std::vector<std::tuple<int, Text>> board;  // points below 0, so that the best come first
        for (int i = 0; i < 60; ++i) {
            auto player = newPlayer(config, store.newId(), "", DateTime::utcNow());
            auto& info = player->info();
            info.NickName = "Player " + std::to_string(i);
            info.Region = i % 2 ? "Norway" : "Japan";
            // Squares divided by 7 leave only 0, 1, 2 or 4, so the 60 players share four values
            // and there are many equals.
            info.Rank->RankPoint = i * i % 7;
            store.save(player);
            if (i % 2) board.push_back({-info.Rank->RankPoint, info.AccountID});
        }
        std::ranges::sort(board);
        auto ranking = store.ranking(0, "Norway", 100), world = store.ranking(0, "", 100);
        ASSERT_EQ(ranking.size(), board.size());
        for (size_t place = 0; place < board.size(); ++place) {
            auto& player = std::get<Text>(board[place]);
            EXPECT_EQ(ranking[place], player);
            // Places count from 0, and have to agree with the position in the list, both in a
            // region and in the world.
            EXPECT_EQ(store.placeOf(player, 0, "Norway"), int(place));
            EXPECT_EQ(world.at(size_t(store.placeOf(player, 0, ""))), player);
        }
        std::vector<std::tuple<int, Text>> strangers;
        // The same order worked out by hand: the distance to 2 points first, then the id.
        for (auto& player : world) strangers.push_back({std::abs(store.weekPoints(player) - 2), player});
        std::ranges::sort(strangers);
        auto near = store.strangersNear("", 2, 40);
        ASSERT_EQ(near.size(), 40u);
        for (size_t i = 0; i < near.size(); ++i) EXPECT_EQ(near[i], std::get<Text>(strangers[i]));
        EXPECT_NE(store.strangersNear("", 2, 3), store.strangersNear("z", 2, 3))
            << "else the same few of many beginners are asked by all";
    });
}

TEST(GameServer, AnOfferOfImpossibleLengthRunsNever) {
    auto group = make<EventContent>();
    group->Active = true;
    // The two lengths add up to 0 hours, so the group has events but no time that could be divided
    // among them.
    for (float hours : {24.f, -24.f}) {
        auto event = make<EventData>();
        event->Id = 1;
        event->LifeTimeHour = hours;
        // A new group has no list yet, and one is needed before something can be added.
        group->Events = orEmpty(group->Events);
        group->Events.add(event);
    }
    EXPECT_FALSE(runningEvent(*group, DateTime::utcNow()).event);
}

TEST(GameServer, ABanStopsPurchasesAndAnIdServesOneOperation) {
    TestServer server;
    Caller call(server);
    call.id = "used twice";
    call(api::BuyBooster, bandages(1));
    // The id has already been used for a purchase. Another operation under it gets its own answer,
    // not the kept one.
    EXPECT_EQ(call(api::GetInfoCurrency)->Data->Gold, 4995);

    // The ban is for the device, "phone", with which the Caller signs in by default.
    server->between(
        [](Store& store, auto&) { return store.database.run("INSERT INTO ban VALUES('phone', 1, 0)"), 0; });
    call.id = "next";
    EXPECT_EQ(call(api::BuyBooster, bandages(1))->ReturnCode, ReturnCode::AccountRestricted);
}

TEST(GameServer, OfADamagedAccountTheRecordBeforeItIsPlayed) {
    TestServer server;
    Caller call(server);
    auto change = [&](const char* sql) {
        return server->between([&](Store& store, auto&) { return store.database.execute(sql), 0; });
    };
    change("UPDATE player SET state = json_set(state, '$.Account.AccountInfo.Gold', 777)");
    EXPECT_EQ(call.gold(), 777) << "changed by hand";
    // The purchase leaves 772 gold in the account and keeps the state with 777 as the earlier
    // record, which the next steps rely on.
    call(api::BuyBooster, bandages(1));
    // Without the trigger the store does not learn that the change was made by hand. 972 then
    // counts as damage, and the record before it, with 777, is used.
    change("DROP TRIGGER changedByHand; UPDATE player SET state = replace(state, '772', '972')");
    EXPECT_EQ(call.gold(), 777);
    call(api::BuyBooster, bandages(1));
    EXPECT_EQ(call.gold(), 772);
    // Now the state and the earlier record are both changed. Nothing whole is left, and the
    // account is refused rather than guessed.
    change(
        "UPDATE player SET state = replace(state, '772', '972'), earlier = replace(earlier, '777', '977')");
    EXPECT_EQ(call(api::GetAccount)->ReturnCode, ReturnCode::AccountIsInvalid) << "neither is whole";
    // Signing in again must not give a new account either, since the damaged one could still be
    // repaired.
    call.enter("deviceID=phone");
    EXPECT_EQ(call(api::GetAccount)->ReturnCode, ReturnCode::AccountIsInvalid)
        << "nor does another replace it";
}

TEST(GameServer, WhoseAccountIsLostBeginsAnew) {
    TestServer server;
    Caller call(server);
    auto signIn = make<LinkDeviceToSocialRequestData>();
    signIn->SocialID = "mine";
    signIn->ConnectSocialType = ConnectSocialType::Google;
    // First the device alone leads to an account that is gone, then the device together with the
    // sign-in. Both have to give a fresh account with 5000 gold.
    for (auto* ids : {"deviceID=phone", "deviceID=phone&googleID=mine"}) {
        EXPECT_TRUE(isOk(call(api::LinkDeviceToSocial, signIn)));
        server->between([](Store& store, auto&) { return store.database.execute("DELETE FROM player"), 0; });
        call.enter(ids);
        EXPECT_EQ(call.gold(), 5000);
    }
}

TEST(GameServer, ADamagedLetterIsLostAlone) {
    TestServer server;
    Caller call(server);
    server->between([&](Store& store, auto&) {
        const Text player = store.entryOf(call.token)->player;
        // JSON that breaks off, JSON that holds nothing, and a whole letter. Only the last may
        // reach the player, and the first two must not stop it.
        for (auto* text : {"{\"MailObjectID\":\"a\"", "null", "{\"MailObjectID\":\"whole\"}"})
            store.database.run("INSERT INTO letter VALUES(?, ?, ?)", player.view(), std::string_view(text),
                               std::string_view(text));
    });
    auto before = server->between(
        [&](Store& store, auto&) { return store.load(store.entryOf(call.token)->player)->Rewards.size(); });
    // Letters are taken in with a request of the player, so this call has to come between the two
    // counts.
    EXPECT_GT(call.gold(), 0);
    server->between([&](Store& store, auto&) {
        auto letters = store.load(store.entryOf(call.token)->player)->Rewards;
        EXPECT_EQ(letters.size(), before + 1);
        EXPECT_EQ(letters.last()->MailObjectID, "whole");
    });
}

TEST(GameServer, DevicesThatAreLostWithADamagedPageKeepTheirAccounts) {
    TestServer server;
    Caller call(server);
    call(api::BuyBooster, bandages(1));
    server->between([](Store& store, auto&) {
        // The list of devices is emptied while the accounts stay. After the restart the device has
        // to find its account again.
        return store.database.execute("DELETE FROM device; PRAGMA application_id = 0"), 0;
    });
    server.restart();
    call.enter("deviceID=phone");
    // 4995 is the old account with its purchase; a new one would have 5000.
    EXPECT_EQ(call.gold(), 4995);
}

TEST(GameServer, TakesTheLastCoin) {
    TestServer server;
    Caller call(server);
    server->between([&](Store& store, auto&) {
        auto player = store.load(store.entryOf(call.token)->player);
        // Exactly the price of one pack. The purchase that leaves 0 has to pass, and the next one
        // has to fail.
        player->info().Gold = 5;
        return store.save(player), 0;
    });
    EXPECT_TRUE(isOk(call(api::BuyBooster, bandages(1))));
    EXPECT_EQ(call(api::BuyBooster, bandages(1))->ReturnCode, ReturnCode::NotEnoughGold);
}
