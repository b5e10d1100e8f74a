/*
 * Shows a reward as a picture, a name and an amount, in a cell that may be filled again and again.
 * A reward arrives through the socket or a direct SetItem, which first puts the widgets back as
 * the template had them, then draws the picture, and writes name and amount around it. The special
 * cases move, turn, resize or hide widgets for the reward at hand and leave the undoing to that
 * reset. The second component picks a sound clip by the same reward, but does not play it.
 */
#include "widgets/rewards/C_ItemReward.h"
#include "assets/AssetsManager.h"
#include "assets/TicketItem.h"
#include "config/model/Boosters.h"
#include "config/model/Rewards.h"
#include "engine/scene/World.h"
#include "engine/sound/SoundSource.h"
#include "framework/widgets/UiHelper.h"
#include "state/queries/Armory.h"
#include "state/queries/Rewards.h"

namespace game {

REGISTER_COMPONENT(C_ItemReward);
REGISTER_COMPONENT(C_ItemRewardSound);

// Days count from 0, so this is the seventh.
static constexpr int LastGiftOfWeek = 6;
static constexpr int HuntingRifle = 51;

static void place(const Ref<Graphic>& widget, Vec2 at) { widget->rectangle().setAnchoredPosition(at); }
static void place(const Ref<Graphic>& widget, Vec2 at, Vec2 size) {
    widget->rectangle().setSizeDelta(size);
    place(widget, at);
}
static void slant(SceneObject& object, float degrees) { object.setLocalRotation(euler({0, 0, degrees})); }

void C_ItemReward::SocketLink() { SocketO->Item->Register(nullptr, {this, &C_ItemReward::SetItem}); }
void C_ItemReward::SocketUnlink() { SocketO->Item->UnRegister(); }
void C_ItemReward::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_ItemReward::SetItem(const Ref<RewardItem>& reward, const Text& content, int dayIndex) {
    if (!reward) return SetActive(false);
    // Has to come before anything is changed, since the first call also records the template.
    ArrangeAsInTemplate();
    if (IconImg) ShowIcon(reward, dayIndex);
    SetName(ConfigDataHelper::GetNameItemByRewardItem(reward));
    if (!QuanlityTxt) return;
    // Both lines come after ShowIcon, so they win over the place it may have given the amount. A
    // calendar ticket with a ticketParent passes both, and the second place stays.
    if (ticketParent && IDLayer == GiftCalendar) place(QuanlityTxt, {-4.6f, 25.2f});
    if (reward->RewardType == RewardType::Ticket && IDLayer == GiftCalendar) place(QuanlityTxt, {11.6f, 0});
    SetQuanlity(QuantityOf(reward, content));
}

void C_ItemReward::SetItem(const Text& quantity, const Text& name) {
    SetQuanlity(name.isEmpty() ? Text("") : quantity);
    SetName(name);
}
void C_ItemReward::SetQuanlity(const Text& text) {
    if (QuanlityTxt) QuanlityTxt->setText(text);
}
void C_ItemReward::SetName(const Text& text) {
    if (NameTxt) NameTxt->setText(text);
}

// A plus sign is the rule and the early returns are the exceptions: the quantity "5" becomes "+5",
// but a currency with the content "x" gives "x5". Weapons and the removal of adverts show no
// amount, energy and calendar tickets show it bare.
Text C_ItemReward::QuantityOf(const Ref<RewardItem>& reward, const Text& content) const {
    Text quantity = ConfigDataHelper::GetQuanlityItemByRewardItem(reward);
    switch (reward->RewardType) {
    case RewardType::Weapon:
    case RewardType::RemoveAds:
        return "";
    case RewardType::Energy:
        return quantity;
    case RewardType::Currency:
        return content + quantity;
    case RewardType::Scale:
        if (ScaleType(reward->ItemId) == ScaleType::Energy) return quantity;
        break;
    case RewardType::Ticket:
        if (IDLayer == GiftCalendar) return quantity;
        break;
    default:
        break;
    }
    return "+" + quantity;
}

// ---- the picture

void C_ItemReward::ArrangeAsInTemplate() {
    // Recorded once, before the first reward. Recording again later would take the arrangement of
    // an earlier reward for that of the template.
    if (template_.empty()) {
        auto remember = [&](const Ref<Graphic>& widget) {
            if (!widget) return;
            auto& area = widget->rectangle();
            template_.push_back({widget, area.anchoredPosition(), area.sizeDelta(),
                                 widget->object()->localRotation(), widget->isEnabled()});
        };
        remember(IconImg);
        remember(SmallIcon);
        remember(QuanlityTxt);
        for (auto& image : IconWeapon) remember(image);
    }
    for (auto& [widget, at, size, turn, isShown] : template_) {
        place(widget, at, size);
        widget->object()->setLocalRotation(turn);
        widget->setEnabled(isShown);
    }
    // The record holds place, size, turn and visibility, but no picture, so the sign of the last
    // currency is taken away here.
    if (SmallIcon) SmallIcon->setPicture(nullptr);
    if (ticketParent) TMK_Helper::Clear(*ticketParent);
    // A model without a ticketParent hangs on the picture, where clearing the parent does not
    // reach it.
    if (ticket_) destroy(ticket_);
    ticket_ = nullptr;
}

void C_ItemReward::ShowIcon(const Ref<RewardItem>& reward, int dayIndex) {
    if (reward->RewardType == RewardType::Ticket)
        ShowTicket(reward->ItemId);
    else {
        IconImg->setEnabled(true);
        if (auto assets = AssetsManager::Instance())
            IconImg->setPicture(assets->GetSpriteItemByRewardItem(reward));
    }
    // Needs the picture to be set already, because a weapon card passes it on to another image.
    if (reward->RewardType == RewardType::Weapon) ShowWeapon(reward->ItemId);
    if (IDLayer == WeaponCard && reward->ItemId == HuntingRifle && !IconWeapon.isEmpty())
        IconWeapon[0]->setEnabled(true);
    if (IDLayer != GiftCalendar) return;
    if (reward->RewardType == RewardType::Currency && SmallIcon) PlaceCurrency(CurrencyId(reward->ItemId));
    // Follows PlaceCurrency so that the places for the large cell win, while the sign keeps the
    // picture it was given.
    if (dayIndex == LastGiftOfWeek) PlaceLastGift();
}

void C_ItemReward::ShowTicket(int id) {
    constexpr float Slant = 15;
    place(IconImg, {0, 3.4f});
    // Switches off the widget and not its object, since the ticket's model may hang on that
    // object.
    IconImg->setEnabled(false);
    if (SmallIcon) SmallIcon->setEnabled(false);
    auto ticket = ConfigDataHelper::GetTicketById(id);
    if (auto assets = AssetsManager::Instance(); assets && ticket)
        ticket_ =
            assets->GetGameObjectTicketBy(ticket, ticketParent ? ticketParent.get() : IconImg->object());
    // What it does would look like a second amount.
    if (auto card = ticket_ ? ticket_->getBelow<TicketItem>() : nullptr)
        card->myText->object()->setActive(false);
    slant(*IconImg->object(), Slant);
    // The parent is not in the record of ArrangeAsInTemplate, so its turn is set for the ticket at
    // hand, even when it is 0. On FreeTicket it keeps the turn it has.
    if (ticketParent && IDLayer != FreeTicket) slant(*ticketParent, IDLayer == SlantingTicket ? Slant : 0);
}

void C_ItemReward::ShowWeapon(int id) {
    if (SetSize) IconImg->rectangle().setSizeDelta({400, 300});
    constexpr int Upright[] = {38, 39, 41, 50, 58, 60};  // pictures that are not as long
    // A weapon counts as long unless it is listed: in the calendar, 40 is turned by 35 degrees and
    // 38 stays as it is.
    bool isLong = std::find(std::begin(Upright), std::end(Upright), id) == std::end(Upright);
    if (IDLayer == GiftCalendar && isLong) slant(*IconImg->object(), 35);
    if (IDLayer != WeaponCard || IconWeapon.isEmpty()) return;
    // On a weapon card, IconImg has only fetched the picture; the last image of the list shows it,
    // in front of the others.
    IconImg->setEnabled(false);
    for (auto& image : IconWeapon) image->setEnabled(true);
    IconWeapon.last()->setPicture(IconImg->picture());
}

// Needs SmallIcon, which the caller has checked. Cash moves the main picture as well, gold only
// the sign and the amount, and any other currency keeps the template's arrangement.
void C_ItemReward::PlaceCurrency(CurrencyId currency) {
    auto assets = AssetsManager::Instance();
    auto sign = [&](const char* name, Vec2 at) {
        if (assets) SmallIcon->setPicture(assets->GetSpriteItemByName(name));
        place(SmallIcon, at);
    };
    if (currency == CurrencyId::Cash) {
        place(IconImg, {0, -9});
        sign("Cash", {10, -0.5f});
        if (QuanlityTxt) place(QuanlityTxt, {25, -1.8f});
    } else if (currency == CurrencyId::Gold) {
        sign("Gold", {32.8f, -0.5f});
        if (QuanlityTxt) place(QuanlityTxt, {42.9f, 1.8f});
    }
}

// The cell of the seventh day is as large as two.
void C_ItemReward::PlaceLastGift() {
    // Without the sign, picture and amount keep their places and sizes, but the name below still
    // grows.
    if (SmallIcon) {
        place(SmallIcon, {-47.2f, 45.9f}, {55, 55});
        if (QuanlityTxt) place(QuanlityTxt, {52.855f, 45.9f}, {128, 53});
        place(IconImg, {0, 0}, {325, 257.2f});
    }
    if (!NameTxt) return;
    NameTxt->rectangle().setSizeDelta({305, 75});
    NameTxt->setFontSize(45);
}

// ---- its sound

void C_ItemRewardSound::SetItem(const Ref<RewardItem>& reward) {
    // Only prepares the clip; ShowPrize plays it. A null reward leaves the previous clip in place.
    if (reward) mySource->clip = reward->RewardType == RewardType::Currency ? cash : other;
}

}
