/*
 * Popup that offers to exchange a quest and fits its button and text to what the next exchange
 * costs. The price is worked out once on creation from the account and the config, and GetContent
 * and the button both go by it. For an advert, three listeners move the popup between loading,
 * ready and failed. The popup does not exchange the quest itself: it starts an advert or a grant
 * in its own name.
 */
#include "screens/quests/C_LPopupChangeQuest.h"
#include "config/model/Account.h"
#include "config/model/Quests.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "services/AdmobManager.h"
#include "state/queries/Quests.h"
#include "text/ArsenalTexts.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(C_LPopupChangeQuest);

void C_LPopupChangeQuest::OnComponentCreate() {
    btn_Close->onClick.add({SocketO->HideThis, &TED_VoidMessage<>::Publish});
    btn_Action->onClick.add({this, &C_LPopupChangeQuest::ActionButtonClicked});
    price = PriceOfNext();
    GetContent();
    if (price == Price::Advert)
        hearAdverts(this)
            ->requested({this, &C_LPopupChangeQuest::OnVideoRequest})
            ->loaded({this, &C_LPopupChangeQuest::OnVideoLoaded})
            ->failed({this, &C_LPopupChangeQuest::OnVideoFailedToLoad});
}

void C_LPopupChangeQuest::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

C_LPopupChangeQuest::Price C_LPopupChangeQuest::PriceOfNext() const {
    auto answer = SocketI->GetAccount->Call();
    auto account = answer && answer->Data ? answer->Data->AccountInfo : nullptr;
    // The config is asked about the coming exchange, not the last: after 2 changes it looks up
    // entry 3. A missing account and a missing entry both end as Full.
    auto next =
        account ? ConfigDataHelper::GetChangeQuestInfo(account->NumberOfTimesChangedQuest + 1) : nullptr;
    if (!next) return Price::Full;
    return next->Condition == ChangeQuestCondition::Free      ? Price::None
           : next->Condition == ChangeQuestCondition::ViewAds ? Price::Advert
                                                              : Price::Unknown;
}

void C_LPopupChangeQuest::GetContent() {
    // An unknown condition leaves the labels as they are, and the button then just closes the
    // popup.
    if (price == Price::Unknown) return;
    if (price == Price::Full) return Show(ButtonContent::Back, PopupContent::OutOfReroll);
    if (price == Price::None) return Show(ButtonContent::Continue, PopupContent::ChangeQuestFree);
    auto adverts = AdmobManager::Instance();
    if (adverts && adverts->RewardedAdIsLoaded()) return OnVideoLoaded();
    OnVideoRequest();
    if (adverts) adverts->RequestRewardedVideo();
}

void C_LPopupChangeQuest::ActionButtonClicked() {
    auto adverts = AdmobManager::Instance();
    if (price == Price::Full || price == Price::Unknown || !adverts) return SocketO->HideThis->Publish();
    // Both calls pass this popup, which is the key C_LQuest uses to tell an exchange from an
    // unlock.
    price == Price::Advert ? adverts->ShowFor(this) : adverts->GrantFor(this);
}

// ---- how the advert is doing

void C_LPopupChangeQuest::OnVideoRequest() { Show(ButtonContent::Loading, PopupContent::ChangeQuest, true); }
void C_LPopupChangeQuest::OnVideoLoaded() { Show(ButtonContent::Continue, PopupContent::ChangeQuest); }
void C_LPopupChangeQuest::OnVideoFailedToLoad() {
    Show(ButtonContent::PleaseTryAgain, PopupContent::ChangeQuest);
}

void C_LPopupChangeQuest::Show(const Phrase& action, const Phrase& content, bool isLoading) {
    txt_Action->setText(action());
    txt_Content->setText(content());
    obj_Loading->setActive(isLoading);
}

}
