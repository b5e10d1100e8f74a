/*
 * Tests the energy popup: its bars and label, when it refuses to spend anything, and how it reacts
 * to the server's answer to a purchase. Requests, messages and confirmation popups are all written
 * as words into happened, so an expected string gives both what happened and in which order.
 * have() sends the popup a new amount through its socket, and press() clears the record, clicks
 * and waits for the answers.
 */
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/api/Account.h"
#include "screens/rewards/C_LPopupEnergy.h"
#include "services/AdmobManager.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "tests/switchboard/MenuTest.h"
#include "widgets/ServerRequest.h"

using namespace game;

namespace {

class EnergyTest : public MenuTest {
protected:
    // The confirmation event is reached through a shared object that outlives the test, and the
    // listener holds this fixture. It has to go before the fixture does, or a later call would use
    // a dead object.
    ~EnergyTest() override { ServerRequestSigns::get().ShowPopupConfirm->RemoveAllListener(); }
    Ref<GetEnergyResponseData> energy = make<GetEnergyResponseData>();
    Response<BuyEnergyResponseData> bought = answer<BuyEnergyResponseData>();
    Ref<C_LPopupEnergy> popup;
    std::string happened;

    void SetUp() override {
        auto& config = (ConfigDataHelper::data = make<GameConfig>())->EnergyConfig;
        config = make<EnergyConfig>();
        config->Max = 30;
        enterMainMenu();
        w.create("adverts")->add<AdmobManager>();
        menus->ShowEnergy();
        popup = w.find<C_LPopupEnergy>();
        popup->SocketI->BuyEnergy->Register([this](Ref<BuyEnergyRequestData>) {
            happened += "buys ";
            return bought;
        });
        popup->SocketI->AdRewardFreeEnergy->Register([this](Text) {
            happened += "claims ";
            return answer<AdRewardFreeEnergyResponseData>();
        });
        popup->SocketO->ShowPopupOk->AddListener([this](Text text) { happened += text.str() + " "; });
        // Takes away the listeners that are already there, so that asking for confirmation is
        // noted and does nothing else.
        ServerRequestSigns::get().ShowPopupConfirm->RemoveAllListener();
        ServerRequestSigns::get().ShowPopupConfirm->AddListener(
            [this](PopupConfirmEnum kind) { happened += "asks " + std::to_string(int(kind)) + " "; });
        settle();
    }
    // These values live in the static PlayerData, so they would otherwise still hold in the next
    // test.
    void cleanUp() override {
        Config::PlayerData->MoreEnery = 0;
        Config::PlayerData->IsUnlimitEnery = false;
    }
    void have(int amount, int advertsLeft = 5) {
        energy->Amount = amount;
        energy->AdRemain = advertsLeft;
        popup->SocketO->OnEnergyChanged->Call(energy);
        frame();
        frame();
    }
    // Starts with an empty record, so the result holds what this one click led to.
    std::string press(const Ref<Button>& button) {
        happened.clear();
        button->click();
        settle();
        return happened;
    }
};

// The limit is the configured 30 plus MoreEnery: with 10 more, an amount of 45 is shown as
// "40/40". Unlimited energy fills each bar although the amount is 3.
TEST_F(EnergyTest, ABarForEachPointThatFits) {
    struct {
        int amount, more;
        bool isUnlimited;
        const char* label;
        int bars, full;
    } cases[]{
        {12, 0, false, "12/30", 30, 12}, {45, 10, false, "40/40", 40, 40}, {3, 0, true, "30/30", 30, 30}};
    for (auto& c : cases) {
        Config::PlayerData->MoreEnery = c.more;
        Config::PlayerData->IsUnlimitEnery = c.isUnlimited;
        have(c.amount);
        EXPECT_EQ(popup->energyHave->text(), Text(c.label));
        int bars = 0, full = 0;
        for (auto& bar : popup->bars->children()) {
            bars += bar->isActive();
            // Bars are counted only while active, since the second case needs 40 and the third
            // must show 30 again. The default colour marks a full one.
            full += bar->isActive() && bar->get<Image>()->color() == Color();
        }
        EXPECT_EQ(bars, c.bars) << c.label;
        EXPECT_EQ(full, c.full) << c.label;
    }
}

// The expected texts contain neither "buys" nor "claims", so the refusal must come before a
// request is sent. At 29 there is room for a point, but no advert is left for today.
TEST_F(EnergyTest, NothingIsSpentOnWhatDoesNotFit) {
    have(30);
    EXPECT_EQ(press(popup->watchAdButton), "YOUR ENERGY IS FULL. ");
    EXPECT_EQ(press(popup->buyEnergyButton), "YOUR ENERGY IS FULL. ");
    have(29, 0);
    EXPECT_EQ(press(popup->watchAdButton), "That was all for today: please come back tomorrow. ");
}

TEST_F(EnergyTest, ThePanelIsNarrowerWithoutTheSubscription) {
    for (auto [more, width] : {std::pair{0, 1178.f}, {5, 933.3828f}}) {
        Config::PlayerData->MoreEnery = more;
        // The popup is told to look at MoreEnery again; setting the field alone gives it no
        // signal.
        popup->SocketO->ShowMoreEnergy->Call();
        EXPECT_EQ(popup->EnergyPopup->size(), Vec2(width, 674));
        EXPECT_EQ(popup->goVIPbutton->object()->isActive(), more == 0);
    }
}

TEST_F(EnergyTest, ARefusedPurchaseLeadsToTheShop) {
    // Leaves room under the limit of 30, so the purchase goes out and the answer's code decides
    // what follows. BadRequest leads to no message from the popup.
    have(3);
    struct {
        ReturnCode code;
        std::string happens;
    } cases[]{
        {ReturnCode::OK, "buys Purchased! "},
        {ReturnCode::NotEnoughGold, "buys asks " + std::to_string(int(PopupConfirmEnum::MoreGold)) + " "},
        {ReturnCode::FullEnergy, "buys YOUR ENERGY IS FULL. "},
        {ReturnCode::BadRequest, "buys "}};
    for (auto& c : cases) {
        bought->ReturnCode = c.code;
        EXPECT_EQ(press(popup->buyEnergyButton), c.happens);
    }
}

TEST_F(EnergyTest, OnlyAnAdvertWatchedForItBringsEnergy) {
    auto& adverts = *AdmobManager::Instance();
    for (bool isOwn : {false, true}) {
        happened.clear();
        // The grant names the component that the advert was watched for; the manager itself serves
        // as a stranger here. The cast gives both branches a common pointer type.
        adverts.GrantFor(isOwn ? static_cast<Component*>(popup.get()) : &adverts);
        settle();
        EXPECT_EQ(happened, isOwn ? "claims " : "");
    }
}

}
