/*
 * Shows news as pages with pictures, but only once there is something to see. The popup starts
 * with its canvas off and asks for the profile; Init then removes pages that have no news for this
 * player and loads a picture for each of the others. The first picture that arrives turns the
 * canvas on. If the profile fails or is late, or no page is left, the popup hides itself unseen.
 */
#include "screens/shop/offers/C_LPopupNewFeed.h"
#include "config/model/Account.h"
#include "config/model/Armor.h"
#include "config/model/Features.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/rules/Find.h"
#include "config/rules/Prices.h"
#include "config/settings/ServiceSettings.h"
#include "engine/Log.h"
#include "engine/draw/Picture.h"
#include "engine/net/Http.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "engine/ui/Canvas.h"
#include "state/Config.h"
#include "state/queries/Armory.h"
#include "state/queries/Features.h"
#include "state/queries/Weapons.h"
#include "widgets/offers/GearTerms.h"

namespace game {

REGISTER_COMPONENT(C_LPopupNewFeed);

constexpr float Patience = 2;  // seconds for the profile, and for each picture: news come soon, or not at all

void C_LPopupNewFeed::OnComponentCreate() {
    for (auto& button : {btn_Close, btn_Ok})
        button->onClick.add({this, &C_LPopupNewFeed::CancelButtonClicked});
    object()->get<Canvas>()->setEnabled(false);
    // The profile is asked for in the background while the call below waits to hide the popup.
    // Whichever comes first decides.
    startFuture([request = SocketI->GetProfile] {
        return ask(request);
    })->onSuccess({this, &C_LPopupNewFeed::TakeProfile});
    callLater({this, &C_LPopupNewFeed::Hide}, Patience);
}

void C_LPopupNewFeed::TakeProfile(Response<GetProfileResponseData> profile) {
    // The waiting call is cancelled first, or it could hide the popup while pictures are still
    // loading.
    cancelCall({this, &C_LPopupNewFeed::Hide});
    try {
        auto account = SocketI->GetAccount->Call();
        // Missing data takes the same way out as an exception from Init: a line in the log, then
        // Hide.
        if (!account || !account->Data || !profile || !profile->Data) throw Fault("no account");
        AccountInfo = account->Data;
        ProfileInfo = profile->Data;
        Init();
    } catch (const std::exception& failure) {
        Log::error("the news: " + std::string(failure.what()));
        Hide();
    }
}

void C_LPopupNewFeed::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

static ArsenalTab tabOf(const NewFeedData& news) {
    if (news.RewardType == RewardType::Equipment) return ArsenalTab::Armor;
    // News about neither armour nor a weapon opens the sniper tab.
    return news.RewardType == RewardType::Weapon ? TabOfWeapon(news.ItemId) : ArsenalTab::Sniper;
}

void C_LPopupNewFeed::Init() {
    auto feed = ConfigDataHelper::GetNewFeedConfig();
    // Goes from the last page to the first, so that a removed page does not shift those still to
    // be looked at. Pages beyond the end of the feed have no news and are removed too.
    for (int i = rawImage.size() - 1; i >= 0; --i) {
        auto news = at(feed, i);
        if (!news || (news->RewardType == RewardType::Weapon && HandleWeaponError(news->ItemId)) ||
            (news->RewardType == RewardType::Equipment && HandleArmorError(news->ItemId))) {
            RemovePage(i);
            continue;
        }
        buttons[i]->onClick.add(
            [this, news] { SocketO->ShowArsenalWithTab->Publish(news->ItemId, tabOf(*news)); });
        startRoutine(LoadFeedImage(ServiceSettings::get().moved(news->Url.str()), i));
    }
    if (!pager->count()) Hide();
}

void C_LPopupNewFeed::RemovePage(int index) {
    // The place is read from the scene at the time of removal, since the index of the picture no
    // longer fits once earlier pages are gone.
    pager->removePage(rawImage[index]->object()->parent()->siblingIndex());
}

// ---- what the player has, or may not have yet

bool C_LPopupNewFeed::HandleWeaponError(int id) const {
    // True means that the page is to be left out: the player has the weapon already or does not
    // meet its requirement. An id that the configuration does not know gives false, and its page
    // stays.
    auto weapon = ConfigDataHelper::GetWeaponById(id);
    return find(AccountInfo->WeaponInfos, &WeaponInfo::WeaponID, id) ||
           (weapon && !MeetsRequirement(weapon->OfferRequire));
}
bool C_LPopupNewFeed::HandleArmorError(int id) const {
    auto armor = ConfigDataHelper::GetArmorById(id);
    // For armour, the requirement of its first upgrade counts.
    return find(AccountInfo->ArmorInfos, &ArmorInfo::ArmorID, id) ||
           (armor && !MeetsRequirement(armor->ArmorUpgradeInfos[0]->UpgradeInfo->OfferRequire));
}

bool C_LPopupNewFeed::MeetsRequirement(const List<int>& require) const {
    return meetsOfferRequirement(require, ProfileInfo->TimePlayed, *AccountInfo->AccountInfo);
}

// ---- the pictures

Routine C_LPopupNewFeed::LoadFeedImage(Text address, int index) {
    auto transfer = Http::start({.address = address.str(), .seconds = Patience});
    co_await until([transfer] { return transfer->isDone(); });
    Ref<Sprite> picture;
    if (auto& answer = transfer->answer(); answer.isGood()) {
        try {
            auto* bytes = reinterpret_cast<const uint8_t*>(answer.body.data());
            picture = make<Sprite>(Picture::fromFile({bytes, answer.body.size()}));
        } catch (const Fault& failure) {  // such as a login page in its place
            Log::warning(address.str() + ": " + failure.what());
        }
    }
    // A failed transfer and an unreadable body both end here and cost only this page; the popup
    // closes when it was the last.
    if (!picture) {
        RemovePage(index);
        if (!pager->count()) Hide();
        co_return;
    }
    rawImage[index]->setPicture(picture);
    object()->get<Canvas>()->setEnabled(true);
    startRoutine(AutoChangeImage(tgl_Next[index], index));
}

Routine C_LPopupNewFeed::AutoChangeImage(Ref<Toggle> indicator, int index) {
    // Each page waits from the arrival of its own picture. With a nextTIme of 3, page 0 turns its
    // indicator on at once and page 2 after 6 seconds.
    co_await seconds(nextTIme * float(index));
    if (indicator) indicator->setOn(true);
}

void C_LPopupNewFeed::CancelButtonClicked() {
    bool wasSeen = object()->get<Canvas>()->isEnabled();
    // The day of the month is stored, so 17 on the 17th, and only if the news was really on view.
    if (wasSeen && tgl_Again->isOn()) Config::SetInt("new_feed", DateTime::utcNow().day());
    Hide();
}

}
