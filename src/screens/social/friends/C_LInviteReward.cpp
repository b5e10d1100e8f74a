/*
 * Fills the invitation rows from the config, claims their rewards from the server, and trades a
 * watched advert for gold. A tap on the crate shows an advert that is already loaded, or else asks
 * for one. Once it has been watched, the gold is claimed and OfferNextAdvert either takes the
 * crate away or sees that another advert gets loaded. The rows depend on the config alone, so
 * ShowQuestInvite can be called again whenever they need redrawing.
 */
#include "screens/social/friends/C_LInviteReward.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/api/Account.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "services/AdmobManager.h"
#include "services/StonepikeAnalytics.h"
#include "state/queries/Adverts.h"
#include "state/queries/Events.h"
#include "text/ArsenalTexts.h"
#include "text/PopupTexts.h"
#include "widgets/FreeGold.h"

namespace game {

REGISTER_COMPONENT(C_LInviteReward);
using C = C_LInviteReward;

void C::OnComponentCreate() {
    CloseButton->onClick.add({SocketO->HideThis, &TED_VoidMessage<>::Publish});
    CrateBtn->onClick.add({this, &C::CrateClicked});
    for (auto& row : InviteScrollViewCells) row->onClaim.add({this, &C::HandleClaimInvite});
    ShowQuestInvite();
    hearAdverts(this)
        ->requested({this, &C::OnVideoRequest})
        ->loaded({this, &C::OnVideoSettled})
        ->failed({this, &C::OnVideoSettled})
        ->then({this, &C::OnVideoRewarded});
}

void C::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- invitations. The account holds no count of them.

void C::ShowQuestInvite() {
    auto config = ConfigDataHelper::GetInviteConfig();
    for (int i = 0; i < InviteScrollViewCells.size(); ++i) {
        // A row needs an index below ShowPerRow and a cycle of its own: with ShowPerRow 2 the
        // third row, index 2, is disabled. Without a config they all are.
        auto cycle = config && i < config->ShowPerRow ? at(config->InviteCycles, i) : nullptr;
        InviteScrollViewCells[i]->Enable(bool(cycle));
        if (cycle) InviteScrollViewCells[i]->SetData(cycle, false, false, 0);
    }
}

void C::HandleClaimInvite(int inviteCycleId) {
    auto request = make<ClaimInviteCycleRequestData>();
    request->ID = inviteCycleId;
    askServer(this, SocketI->ClaimInviteCycle, request)
        ->then([=, this](Ref<ClaimInviteCycleResponseData> granted) {
            // What is granted comes from the config, found by the cycle's ID; how much of it comes
            // from the server's answer.
            SocketO->ShowPopupReward->Publish(WithAmounts(
                ConfigDataHelper::GetInviteCycleById(inviteCycleId)->Rewards, granted->QuantityReward));
            ShowQuestInvite();
        });
}

// ---- gold for an advert

void C::CrateClicked() {
    auto account = SocketI->GetAccount->Call();
    // Asked before the advert, so that none is shown when there is no gold left to give.
    if (account && account->Data && ConfigDataHelper::GetFreeGoldLeft(*account->Data->AccountInfo) < 1)
        return SocketO->ShowPopupOk->Publish(ButtonContent::ComeBack());
    auto adverts = AdmobManager::Instance();
    if (adverts && adverts->RewardVideoIsLoaded()) {
        adverts->ShowFor(this);
        return StonepikeAnalytics::LogEvent(EventName::MainFreeGold);
    }
    SocketO->ShowPopupOk->Publish(PopupContent::NoAds());
    // Nothing was loaded for this tap; asking now lets a later one succeed.
    if (adverts) adverts->RequestRewardedVideo("");
}

void C::OnVideoRewarded() { claimFreeGold(this, {this, &C::OfferNextAdvert}); }

void C::OfferNextAdvert() {
    auto account = SocketI->GetAccount->Call();
    if (account && account->Data->AccountInfo->FreeAdGoldRemain < 1)
        CrateBtn->object()->setActive(false);
    else if (auto adverts = AdmobManager::Instance(); !adverts->RewardVideoIsLoaded())
        adverts->RequestRewardedVideo("");
}

}
