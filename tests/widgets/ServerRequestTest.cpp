/*
 * Runs server requests against canned answers and checks what the player would notice of them. The
 * fixture listens to the loading, popup and message signs and adds their words to one string, so a
 * single comparison covers both which signs came and in what order. Requests finish over later
 * frames, so a test sends one, runs frames until a word or an idle state turns up, and then
 * compares. Some tests look instead at whether the account is left in doubt, a state that outlasts
 * a single request.
 */
#include "widgets/ServerRequest.h"
#include "config/model/api/Rewards.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "net/api/ServerCall.h"
#include "tests/support/Frames.h"
#include "wiring/E_TMK_UI_Layer.h"
#include <gtest/gtest.h>

using namespace game;

namespace {

// A screen that asks the server, and all that comes of it in its order.
class ServerRequestTest : public testing::Test {
protected:
    World w;
    GameLock::Hold gameCode;
    // "busy" alone has no leading blank, since it opens a request: a purchase that works reads
    // "busy free bought".
    std::string happened;

    ServerRequestTest() {
        auto& signs = ServerRequestSigns::get();
        signs.ShowLoading->AddListener([this] { happened += "busy"; });
        signs.HideLoading->AddListener([this] { happened += " free"; });
        signs.ShowPopupConfirm->AddListener([this](auto) { happened += " popup"; });
        signs.ShowPopupOk->AddListener([this](auto) { happened += " message"; });
    }
    // The listeners hold this, so they must be gone before the fixture is.
    ~ServerRequestTest() override {
        auto& signs = ServerRequestSigns::get();
        signs.ShowLoading->RemoveAllListener();
        signs.HideLoading->RemoveAllListener();
        signs.ShowPopupConfirm->RemoveAllListener();
        signs.ShowPopupOk->RemoveAllListener();
    }
    static void trustAccount() {  // others have left it in doubt
        api::settleDoubts([] {});
    }
    // The wait ends once "free" is noted, so the handlers' words that follow it in the expected
    // strings must be there by then. With closes set, the screen is destroyed after the handlers
    // are attached but before any frame is run here.
    std::string ask(std::function<Response<Record>()> server, bool closes) {
        happened.clear();
        auto screen = w.create("Screen")->add<E_TMK_UI_Layer>();
        auto note = [this](const char* what) { return Action<void()>([=, this] { happened += what; }); };
        askServer(screen.get(), std::move(server))
            ->then(note(" bought"))
            ->on(ReturnCode::AlreadyExisted, note(" owned"))
            ->otherwise(note(" unlocks"));
        if (closes) destroy(Ref<SceneObject>(screen->object()));
        EXPECT_TRUE(framesUntil([&] { return happened.find("free") != happened.npos; }));
        return happened;
    }
};

// Gives a server function and not an answer, hence the second pair of brackets where the answer
// itself is needed. Data stays unset.
template <class T = Record> auto code(ReturnCode code) {
    return [=] {
        auto answer = make<HttpResponse<T>>();
        answer->ReturnCode = code;
        return answer;
    };
}

TEST_F(ServerRequestTest, ARewardThatNobodyEntersIntoTheAccountIsFetchedWithIt) {
    trustAccount();
    auto grant = [] {
        auto granted = code<ClaimRewardsResponseData>(ReturnCode::OK)();
        granted->Data = make<ClaimRewardsResponseData>();
        return granted;
    };
    // The round that leaves a doubt comes last, because trustAccount runs just once, before the
    // loop: an open order and a closed load must both leave the account settled.
    for (auto [kind, closes] :
         {std::pair(RequestKind::Order, false), {RequestKind::Load, true}, {RequestKind::Order, true}}) {
        auto screen = w.create("Screen")->add<E_TMK_UI_Layer>();
        askServer(screen.get(), grant, kind);
        if (closes) destroy(Ref<SceneObject>(screen->object()));
        framesUntil([] { return !engine::FutureBase::isBusy(); });
        EXPECT_EQ(api::isAccountInDoubt(), closes && kind == RequestKind::Order);
    }
}

// As when its reward was claimed on another device.
TEST_F(ServerRequestTest, ARefusalThatNobodyExpectsFetchesTheAccount) {
    using enum ReturnCode;
    // AlreadyExisted has a handler of its own in ask, so it is an expected refusal. Settling the
    // account in each round keeps the doubt left by the first from spoiling the rest.
    for (auto [refusal, fetches] : {std::pair(AlreadyClaimRewards, true),
                                    {AlreadyExisted, false},
                                    {LockedItem, false},
                                    {InternalServerError, false}}) {
        trustAccount();
        ask(code(refusal), false);
        framesUntil([] { return !engine::FutureBase::isBusy(); });
        EXPECT_EQ(api::isAccountInDoubt(), fetches) << int(refusal);
    }
}

// What has become of it is in the account, which comes before the player can order again.
TEST_F(ServerRequestTest, AnAnswerThatLacksItsDataIsNoSuccess) {
    api::onRenewAccount = [this] { return happened += " account", true; };
    auto screen = w.create("Screen")->add<E_TMK_UI_Layer>();
    askServer(screen.get(), code<ClaimRewardsResponseData>(ReturnCode::OK))->then(Action<void()>([this] {
        happened += " bought";
    }));
    EXPECT_TRUE(framesUntil([] { return !engine::FutureBase::isBusy(); }));
    EXPECT_EQ(happened, "busy account free");
    // The hook captures this and would otherwise outlast the test.
    api::onRenewAccount = nullptr;
}

TEST_F(ServerRequestTest, AScreenThatHasClosedOnlyEndsTheWait) {
    // A handler for one code does not replace the general one: AlreadyExisted runs both. A null
    // answer and a thrown Fault end like InternalServerError, in a message followed by the
    // otherwise handler.
    const std::pair<std::function<Response<Record>()>, const char*> cases[]{
        {code(ReturnCode::OK), "busy free bought"},
        {code(ReturnCode::AlreadyExisted), "busy free owned unlocks"},
        {code(ReturnCode::NotEnoughGold), "busy free popup unlocks"},
        {code(ReturnCode::CannotGetReward), "busy free unlocks"},
        {code(ReturnCode::InternalServerError), "busy free message unlocks"},
        {[] { return nullptr; }, "busy free message unlocks"},
        {[]() -> Response<Record> { throw Fault("broken"); }, "busy free message unlocks"}};
    for (auto& [server, whileOpen] : cases) {
        EXPECT_EQ(ask(server, false), whileOpen);
        EXPECT_EQ(ask(server, true), "busy free") << "instead of " << whileOpen;
    }
}

// Only an order that may have been paid for must not be pressed again unawares.
TEST_F(ServerRequestTest, NobodyIsToldThatNothingCouldBeShownOrEquipped) {
    auto screen = w.create("Screen")->add<E_TMK_UI_Layer>();
    auto hears = [&](auto ask) {
        happened.clear();
        ask();
        // A word after "free" keeps this from coming true, so a popup or message that follows it
        // fails the wait.
        EXPECT_TRUE(framesUntil([&] { return happened.ends_with("free"); }));
        return happened;
    };
    using Equipped = EquipWeaponResponseData;
    EXPECT_EQ(hears([&] { loadFromServer(screen.get(), [] { return Response<Record>(); }); }), "busy free");
    EXPECT_EQ(hears([&] { askServer(screen.get(), [] { return Response<Equipped>(); }); }), "busy free");
    EXPECT_EQ(hears([&] { askServer(screen.get(), code<Equipped>(ReturnCode::LockedItem)); }), "busy free");
}

// The player hears only that the server cannot be reached.
TEST_F(ServerRequestTest, TheLogNamesWhatNobodyServes) {
    auto screen = w.create("Screen")->add<E_TMK_UI_Layer>();
    using Query = TED_ReturnMessage<int, Response<EquipWeaponResponseData>>;
    auto message = make<Query>(), switchboard = make<Query>();
    // message has a function registered, yet it only passes the call on to switchboard, which at
    // first has none: the check must follow the chain to its end.
    message->Register({switchboard, &Query::Call});
    // Unserved goes first, since the registration on switchboard lasts into the next round. The
    // function then returns null, which is no useful answer but still counts as served.
    for (bool isServed : {false, true}) {
        if (isServed) switchboard->Register([](int) { return nullptr; });
        engine::LogCapture log;
        askServer(screen.get(), message, 5);
        EXPECT_TRUE(framesUntil([] { return !engine::FutureBase::isBusy(); }));
        EXPECT_EQ(log.has("E_TMK_UI_Layer asks what nobody serves"), !isServed);
    }
}

}
