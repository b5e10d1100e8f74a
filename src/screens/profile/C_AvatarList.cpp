/*
 * Fills a grid with the configured avatars or borders, works out why each is locked, and lets the
 * player select, wear or buy one. GetAccountInfo() asks the server, Show() keeps the answer and
 * builds the cells on first use, and Reshow() renews the locks and selects what is worn. Selecting
 * changes only this screen, while Wear() also publishes the choice. Reshow(), AddCells() and
 * GetLockContent() read the account without a test, so their callers must have made sure that it
 * is there.
 */
#include "screens/profile/C_AvatarList.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/Connection.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/rules/Find.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "state/queries/Connection.h"
#include "state/queries/Weapons.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"

namespace game {

REGISTER_COMPONENT(C_AvatarListItem);
REGISTER_COMPONENT(C_AvatarList, OPERATION(GetTopDCLeaderboard));

static constexpr int NoBorder = 32;  // the item that stands for none; a new account has 0

// This and write() accept null, because most parts of an item are optional and the preview and the
// cells may have different ones.
static void show(const Ref<SceneObject>& object, bool visible) {
    if (object) object->setActive(visible);
}
static void write(const Ref<Label>& label, const Text& text) {
    if (label) label->setText(text);
}
static Ref<Sprite> pictureOf(int id) {
    auto assets = AssetsManager::Instance();
    return assets ? assets->GetSpriteAvatarById(id) : nullptr;
}

// ---- a picture

void C_AvatarListItem::Show(const AvatarItem& item, const Text& lock) {
    AvatarImage->setPicture(pictureOf(item.Id));
    bool isLocked = !lock.isEmpty();
    show(ItemForNone, item.Id == NoBorder);
    for (auto& mark : {LockImage, LockLabelTxt, UnselectImage}) show(mark, isLocked);
    write(LockTxt, lock);
    write(nameTxt, UITextContent::GetI2(item.Name));
    write(descriptionTxt, UITextContent::GetI2(item.Description));
    // An owned item keeps its Gold in the configuration, so the price depends on the lock as well.
    if (PriceTxt) PriceTxt->object()->setActive(isLocked && item.Gold > 0);
    write(PriceTxt, std::to_string(item.Gold));
}

void C_AvatarListItem::ShowOtherImg(int id) {
    if (OtherAvatarImage) OtherAvatarImage->setPicture(pictureOf(id));
}

void C_AvatarListItem::Mark(bool selected, bool inUse) {
    show(SelectObject, selected);
    if (anim) anim->setEnabled(selected);
    show(InUseTxt, inUse);
}

// ---- the list

void C_AvatarList::SocketLink() {
    SocketO->ReceiveAvatar->Register({this, &C_AvatarList::ReceiveAvatar});
    SocketO->ReceiveBorder->Register({this, &C_AvatarList::ReceiveBorder});
}

void C_AvatarList::OnComponentCreate() {
    if (BackButton) BackButton->onClick.add({this, &C_AvatarList::Back});
    EquipButton->onClick.add({this, &C_AvatarList::HandleEquipButtonClicked});
    BuyButton->onClick.add({this, &C_AvatarList::HandleBuyButtonClicked});
    GetAccountInfo();
}

void C_AvatarList::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_AvatarList::Back() { show(RegionListPanel, false); }

void C_AvatarList::GetAccountInfo() {
    show(E_LLoading, true);
    startFuture([request = SocketI->GetAccount] {
        return ask(request);
    })->onSuccess({this, &C_AvatarList::Show});
}

void C_AvatarList::Show(Response<GetAccountResponseData> answer) {
    AccountInfo = answer ? answer->Data : nullptr;
    // Without an account no lock can be worked out, so the list closes instead of showing items in
    // a wrong state.
    if (!AccountInfo || !AccountInfo->AccountInfo) return Back();
    // Later answers, such as the one after a purchase, only refresh the cells. Building them again
    // would double the grid.
    if (cells_.empty()) AddCells();
    show(E_LLoading, false);
    Reshow();
}

void C_AvatarList::GetTopDCLeaderboard() {
    startFuture([request = SocketI->GetTopDCLeaderBoard] {
        return ask(request);
    })->onSuccess({this, &C_AvatarList::TakeTops});
}

void C_AvatarList::TakeTops(Response<GetTopDCLeaderboardResponseData> answer) {
    tops_ = answer && answer->Data ? answer->Data->Tops : nullptr;
    // The places may come before the account. They are then only kept, and the Reshow() that
    // follows the account uses them.
    if (AccountInfo && AccountInfo->AccountInfo) Reshow();
}

void C_AvatarList::Reshow() {
    auto& account = *AccountInfo->AccountInfo;
    // Border 0 in the account means none and is shown as the item with id 32, so that this choice
    // has a cell to mark.
    equippedAvatarId = isAvatar ? account.AvatartId : account.BorderId ? account.BorderId : NoBorder;
    SelectAvatar->ShowOtherImg(isAvatar ? account.BorderId : account.AvatartId);
    // Stays true when the worn item has no cell, so something that the list does not show is not
    // taken off.
    bool mayWear = true;
    for (auto& cell : cells_) {
        cell.lock = GetLockContent(*cell.item);
        cell.widget->Show(*cell.item, cell.lock);
        if (cell.item->Id == equippedAvatarId) mayWear = cell.lock.isEmpty();
    }
    Select(equippedAvatarId);
    if (mayWear) return;
    // What is worn has become locked, so the player falls back to the default. Select() must come
    // first, as Wear() marks the selected item as worn. For borders the mark goes to item 32 while
    // the published id is 0.
    Select(isAvatar ? 0 : NoBorder);
    Wear(0);
}

void C_AvatarList::AddCells() {
    auto connection = ConfigDataHelper::GetAPIConnectionConfig();
    auto& owned = AccountInfo->AccountInfo->AvatarAndBorder;
    // Four of them fill a row.
    float side = (Rectangle::of(*Container->object())->size().x - 60) / 4;
    // A container 1060 wide gives square cells of 250.
    Container->setCell({side, side});
    for (auto& item : connection ? orEmpty(connection->AvatarItems) : List<Ref<AvatarItem>>::empty()) {
        if ((item->Type == 0) != isAvatar) continue;
        // A hidden item appears only for a player who owns it. Without a list of owned items it
        // stays out.
        if (item->Hide && !(owned && owned.contains(item->Id))) continue;
        auto cell = instantiate(ItemPrefab, Container->object());
        cell->setName(item->Model);
        cells_.push_back({item, cell->get<C_AvatarListItem>(), ""});
        cell->get<Button>()->onClick.add([this, id = item->Id] { Select(id); });
    }
}

// Why an item cannot be worn yet; empty when it can.
Text C_AvatarList::GetLockContent(const AvatarItem& item) const {
    using namespace UITextContent;
    // The order of the tests matters. Level, weapon and leaderboard conditions come before
    // ownership and lock even an owned item, while ownership overrides the price and the plain
    // lock. At level 9 an item with LevelUnlock 10 gives the first text, whatever else holds.
    auto& account = *AccountInfo->AccountInfo;
    auto owns = [&](int weapon) {
        return bool(find(AccountInfo->WeaponInfos, &WeaponInfo::WeaponID, weapon));
    };
    if (account.Level < item.LevelUnlock) return Format(edit_profile_avatar_required1(), item.LevelUnlock);
    if (item.WeaponId && !owns(item.WeaponId)) {
        auto weapon = ConfigDataHelper::GetWeaponById(item.WeaponId);
        return weapon ? Format(edit_profile_avatar_required2(), GetI2(weapon->Name)) : Text("");
    }
    // While tops_ is null this condition is skipped, and the item is judged by the tests below.
    if (item.Top && tops_ && !tops_.contains(item.Top))
        return Format(edit_profile_avatar_required3(), item.Top);
    // One weapon of the group is enough.
    if (count(item.WeaponIds) && std::ranges::none_of(item.WeaponIds.span(), owns))
        return edit_profile_avatar_required4();
    if (account.AvatarAndBorder && account.AvatarAndBorder.contains(item.Id)) return "";
    // A price gives this text whether or not Lock is set, so Lock decides only for items without
    // one.
    if (item.Gold > 0) return edit_profile_avatar_required6();
    return item.Lock ? edit_profile_avatar_required5() : Text("");
}

// ---- choosing

void C_AvatarList::Select(int id) {
    currentAvatarId = id;
    ShowChoice();
}

// If no cell has the selected id, the marks are cleared but the preview and the buttons stay as
// they were.
void C_AvatarList::ShowChoice() {
    for (auto& [item, widget, lock] : cells_) {
        bool isSelected = item->Id == currentAvatarId, isInUse = item->Id == equippedAvatarId;
        widget->Mark(isSelected, isInUse);
        if (!isSelected) continue;
        SelectAvatar->Show(*item, lock);
        // At most one of the three shows: equip for an open item, equipped for the worn one, buy
        // for a locked one with a price. A locked item without a price gets none.
        EquipButton->object()->setActive(lock.isEmpty() && !isInUse);
        EquippedButton->object()->setActive(lock.isEmpty() && isInUse);
        BuyButton->object()->setActive(!lock.isEmpty() && item->Gold > 0);
    }
}

void C_AvatarList::HandleEquipButtonClicked() { Wear(currentAvatarId); }

void C_AvatarList::Wear(int id) {
    // Marked here without waiting for an answer. The next Reshow() takes the worn id from the
    // account again.
    equippedAvatarId = currentAvatarId;
    ShowChoice();
    (isAvatar ? SocketO->PushAvatar : SocketO->PushBorder)->Publish(id, pictureOf(currentAvatarId));
}

void C_AvatarList::HandleBuyButtonClicked() {
    askServer(this, SocketI->BuyAvatar, currentAvatarId)->then({this, &C_AvatarList::Bought});
}

void C_AvatarList::Bought() {
    // The new account goes through Show() to Reshow(), which works out the lock of the bought item
    // again.
    GetAccountInfo();  // it is worn already
    HandleEquipButtonClicked();
}

}
