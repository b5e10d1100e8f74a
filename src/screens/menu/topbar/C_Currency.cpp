/*
 * Shows the player's cash and gold and lets gains count up. The account is asked for when the
 * component is created, and later amounts come through OnCurrencyChange. Both paths end in Show,
 * which sets an amount at once, or in CountUp, which animates a rise from the amount shown last.
 * Creating certain layers also updates the marks for shop offers.
 */
#include "screens/menu/topbar/C_Currency.h"
#include "config/model/Account.h"
#include "config/model/Store.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "services/StonepikeAnalytics.h"
#include "state/queries/Store.h"
#include "state/queries/Times.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_Currency);

void C_Currency::SocketLink() {
    SocketO->OnCurrencyChange->Register({this, &C_Currency::OnCurrencyChange});
    SocketO->LayerCreate->Register({this, &C_Currency::OnLayerCreate});
}

void C_Currency::OnComponentCreate() {
    GoldBtn->onClick.add({this, &C_Currency::GoldClicked});
    ShopBtm->onClick.add({this, &C_Currency::GoldClicked});
    CashBtn->onClick.add({this, &C_Currency::CashClicked});
    GetAccountInfo();
}

void C_Currency::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_Currency::GetAccountInfo() {
    startFuture([request = SocketI->GetAccount] {
        return ask(request);
    })->onSuccess([self = Ref(this)](Response<GetAccountResponseData> answer) {
        // The answer may come after the component is gone, so the Ref is tested before anything is
        // stored.
        if (!self || !answer || !answer->Data) return;
        self->AccountInfo = answer->Data;
        self->ShowCurrenciesHUD();
    });
}

// After a battle the player first sees what was there before, and then how it grows.
void C_Currency::ShowCurrenciesHUD() {
    if (!AccountInfo->AccountInfo) return;
    auto& account = *AccountInfo->AccountInfo;
    // From 300 to 500 the counter stays at 300 and counts up later. From 0, or from 500 down to
    // 300, the new amount is shown at once.
    auto isEarned = [](int64_t shown, int64_t now) { return shown && shown < now; };
    bool moreCash = isEarned(currentCash, account.Cash), moreGold = isEarned(currentGold, account.Gold);
    Show(cash(), moreCash ? currentCash : account.Cash);
    Show(gold(), moreGold ? currentGold : account.Gold);
    if (moreCash || moreGold) startRoutine(CountUpLater());
}

Routine C_Currency::CountUpLater() {
    co_await seconds(1);
    // The account is read after the wait, so the count goes to the amounts held by then. A
    // currency that did not grow is simply shown.
    CountUp(cash(), AccountInfo->AccountInfo->Cash);
    CountUp(gold(), AccountInfo->AccountInfo->Gold);
}

// Gold comes before cash here; both are of the same type, so a swapped call would compile.
void C_Currency::OnCurrencyChange(int64_t newGold, int64_t newCash) {
    TimeManager::ExecuteOnMainThread([self = Ref(this), newGold, newCash] {
        if (!self) return;
        self->CountUp(self->cash(), newCash);
        self->CountUp(self->gold(), newGold);
    });
}

void C_Currency::Show(Counter counter, int64_t amount) {
    // A running count would go on writing over the text, so it is stopped first.
    counter.tween->cancel();
    counter.text->setText(ConfigDataHelper::GetCurrencyFormat(amount));
    counter.shown = amount;
}

void C_Currency::CountUp(Counter counter, int64_t amount) {
    if (amount <= counter.shown) return Show(counter, amount);
    constexpr float Time = 0.75f;  // seconds
    // Stops a count still under way. The shown amount does not move during a count: if one from
    // 100 to 200 is interrupted by 300, the next starts from 100.
    Show(counter, counter.shown);
    counter.effect->setActive(false);
    counter.effect->setActive(true);  // from its beginning
    *counter.tween =
        Tween::number(*object(), float(counter.shown), float(amount), Time, [text = counter.text](float now) {
            // The steps feed the text alone. A float cannot hold every whole number above
            // 16777216, so the exact amount is set by whenDone.
            text->setText(ConfigDataHelper::GetCurrencyFormat(int64_t(now)));
        }).whenDone([this, counter, amount] { Show(counter, amount); });
}

// ---- the shop

void C_Currency::ShowCurrenciesNtf() {
    auto packs = ConfigDataHelper::GetCurrencyExchange();
    // One pack with a BonusPrice other than 0 is enough; a missing list hides the mark.
    cashNtfObject->setActive(
        packs && std::ranges::any_of(packs.span(), [](auto& pack) { return pack->BonusPrice != 0; }));
    auto isRunning = [](const List<Ref<EventData>>& events) { return events && !events.isEmpty(); };
    // A missing list counts as an empty one, and either kind of event lights the mark.
    goldNtfObject->setActive(isRunning(SocketI->GetGoldEvents->Call()) ||
                             isRunning(SocketI->GetSpecialEvents->Call()));
}

void C_Currency::OnLayerCreate(Ref<E_TMK_UI_Layer> layer) {
    std::string_view name = layer ? layer->type().name : "";
    // The marks are worked out anew when one of these two layers is created, and not on changes in
    // between.
    if (name == "E_LPopupOffer" || name == "E_LShopCash") ShowCurrenciesNtf();
}

void C_Currency::OpenShop(ShopTab::Tabs tab) {
    SocketO->ShowCashShop->Publish(tab, 0);
    StonepikeAnalytics::LogEvent(EventName::MainToPurchase);
}

}
