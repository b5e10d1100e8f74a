/*
 * Fills and lays out the cards of the arsenal's row. onRecord hands a record to UpdateContent of
 * its kind, which shows the panel first, then the card's state and, where it has one, its model.
 * onPlace blends sizes and opacities from the distance to the middle. Presses go through the view
 * to the shared context, which informs the screen; a locked card can be selected but not opened. A
 * model may arrive later, and OnModelReady then fits and redraws it.
 */
#include "widgets/items/ArsenalCells.h"
#include "assets/TicketItem.h"
#include "config/model/Boosters.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "services/StonepikeAnalytics.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Times.h"
#include "state/queries/Weapons.h"
#include "text/ArsenalTexts.h"
#include "text/Format.h"
#include "widgets/items/ArsenalWeaponInfo.h"
#include "widgets/items/GearPanels.h"
#include "widgets/items/ItemModel.h"
#include "widgets/items/ItemPreview.h"
#include "widgets/items/SupplyPanels.h"
#include "widgets/offers/GearTerms.h"

namespace game {

REGISTER_COMPONENT(WeaponScrollViewCellHelper);
REGISTER_COMPONENT(ArsenalScrollViewCell);
REGISTER_COMPONENT(WeaponScrollViewCell);
REGISTER_COMPONENT(TurretScrollViewCell);
REGISTER_COMPONENT(SupporterScrollViewCell);
REGISTER_COMPONENT(TicketScrollViewCell);

using namespace ConfigDataHelper;
using Lock = WeaponScrollViewCellHelper;
using Cell = ArsenalScrollViewCell;

static bool hasLevel(int level) { return player().AccountLevel >= level; }

// ---- locks

void Lock::ShowLock(const Text& requirement) {
    lockOnPanel->setActive(bool(requirement));
    lockOffPanel->setActive(!requirement);
    if (requirement) requirementsText->setText(requirement);
}

// ---- every card

void Cell::onCreated() {
    auto& panel = Beside<ItemPanel>();
    // The context is looked up at the press and not stored here, so a later UpdateData with
    // another context needs no new hooks.
    panel.OnPurchase = [this](int id, bool byCash) { View().Context()->OnPurchase(id, byCash); };
    panel.OnEquipment = [this](int id) { View().Context()->OnEquipment(id); };
    panel.OnLock = [this](int id) { View().Context()->OnLock(id); };
    body->onClick.add({this, &Cell::OnPressedCell});
    if (viewBtn) viewBtn->onClick.add({this, &Cell::OnViewPressed});
    if (unlockBtn) unlockBtn->onClick.add({this, &Cell::OnUnlockItem});
    if (auto model = object()->get<ItemModel>()) model->onReady.add({this, &Cell::OnModelReady});
}

void Cell::onRecord(const Ref<Object>& record) {
    record_ = record;
    // The countdown of the former record has to end first, or it would go on writing its time into
    // the label.
    stopRoutine(countDown_);
    if (countDownText) countDownText->setText("");
    UpdateContent();
    // Copied after UpdateContent, because the panel gets its name there.
    briefName->setText(Beside<ItemPanel>().nameTxt->text());
}

void Cell::onPlace(float) {
    // In the middle, beside it, and further out.
    constexpr Vec2 Sizes[] = {{620, 780}, {310, 600}, {250, 480}};
    // From centre to centre it is half of both widths plus the gap: (620 + 310) / 2 + 30 = 495 to
    // the first neighbour, (310 + 250) / 2 + 30 = 310 to the second, and 250 + 30 = 280 for each
    // one after that.
    constexpr float Gap = 30, First = (Sizes[0].x + Sizes[1].x) / 2 + Gap,
                    Second = (Sizes[1].x + Sizes[2].x) / 2 + Gap, Further = Sizes[2].x + Gap;
    float from = float(index()) - carousel()->position(), away = std::abs(from);
    // The first runs from 0 to 1 over the first step from the middle, the second over the next
    // step. A card 2.5 steps away has both at 1 and stands at 495 + 310 + 0.5 * 280 = 945.
    float narrow = clamp01(away), small = clamp01(away - 1);
    float x = First * narrow + Second * small + Further * std::max(away - 2, 0.f);
    rectangle().setAnchoredPosition({std::copysign(x, from), 0});
    Vec2 size = glm::mix(glm::mix(Sizes[0], Sizes[1], narrow), Sizes[2], small);
    Rectangle::of(*body->object())->setSize(size);

    // With a briefScale of 0.5 the picture has half its size one step away, and 0.5 * 250 / 310,
    // about 0.4, from two steps on, so it shrinks along with the card's width.
    float scale = std::lerp(1.f, briefScale * std::lerp(1.f, Sizes[2].x / Sizes[1].x, small), narrow);
    picture->object()->setLocalScale(Vec3(scale));
    picture->object()->setLocalEulerAngles({0, 0, briefTilt * narrow});
    Rectangle::of(*picture->object()->parent())->setAnchoredPosition({0, -70 * narrow});

    bool isInMiddle = away < 0.5f;
    whole->object()->setActive(isInMiddle);
    // The two layouts fade through zero: at 0.25 steps the whole one has opacity 0.5, at 0.75 the
    // brief one has. At 0.5, where they change places, both are at 0 and the change is not seen.
    whole->setOpacity(1 - 2 * away);
    whole->object()->setLocalScale(Vec3(size.x / Sizes[0].x));
    brief->object()->setActive(!isInMiddle);
    brief->setOpacity(2 * away - 1);
    // What follows runs when the card crosses the half-way point, not at each move, so the swing
    // is not begun again and again. The flag starts as false: a card first placed at the side
    // keeps the style it came with.
    if (std::exchange(isInMiddle_, isInMiddle) == isInMiddle) return;
    body->object()->get<Image>()->setStyle(isInMiddle ? "card-best" : "card");
    if (auto preview = picture->object()->get<ItemPreview>(); preview && isInMiddle) preview->Swing();
}

void Cell::ShowModel(CollectItemType kind, int id) {
    auto& preview = *picture->object()->get<ItemPreview>();
    auto& model = Beside<ItemModel>();
    model.Load(kind, id, preview.Root());
    // Without a model the picture stays off until OnModelReady turns it on.
    picture->setEnabled(bool(model.Model()));
}

void Cell::OnModelReady() {
    // The parts are fitted before the redraw, so that the picture shows them.
    OnModel(Beside<ItemModel>().Model());
    picture->setEnabled(true);
    picture->object()->get<ItemPreview>()->Redraw();
}

void Cell::ShowState(const Text& requirement, const Text& state, bool isEquipped) {
    constexpr Color Mint{0.56f, 0.94f, 0.75f, 1}, Salmon{1, 0.6f, 0.5f, 1}, Plain{0.9f, 0.86f, 0.75f, 1};
    if (auto lock = object()->get<Lock>()) lock->ShowLock(requirement);
    // OnPressedCell reads this to decide whether a press may open the item.
    isLocked_ = bool(requirement);
    picture->setColor(requirement ? Color{0.75f, 0.75f, 0.75f, 1} : Color{});
    auto& plate = *briefState->object()->parent();
    // With nothing to say the plate disappears. A requirement comes first and sets the colour, and
    // a state follows it on a second line.
    plate.setActive(requirement || state);
    plate.get<Image>()->setStyle(isEquipped ? "taken" : "medal");
    briefState->setColor(requirement ? Salmon : isEquipped ? Mint : Plain);
    if (requirement)
        briefState->setText(WithIcon("<icon=lock>", requirement) + (state ? "\n" + state : Text("")));
    else
        briefState->setText(state ? state : "");
}

void Cell::CountDown(DateTime end) {
    // A date that has passed starts nothing, and so does the earliest date, which stands for no
    // event. When the time is up the same record is shown anew, so that its price and marks are
    // worked out again.
    if (isRunning() && end > RequestResponeHandler::UtcNow())
        countDown_ =
            startRoutine(ConfigDataHelper::CountDown(end, countDownText, [this] { onRecord(Ref(record_)); }));
}

void Cell::OnPressedCell() {
    // The first press selects the card and scrolls to it; a press on the selected one opens it,
    // unless it is locked. OnClicked follows in either case.
    View().UpdateSelection(index(), !isLocked_);
    OnClicked();
}

void Cell::OnViewPressed() {
    // Selecting it first makes UpdateSelection find it selected already, so a single press here
    // opens an item that is not locked.
    View().Context()->SetSelectedIndex(index());
    OnPressedCell();
}

void Cell::LeadToUnlock(int level, const List<int>& others) {
    // The level comes first: while it is too low, the shop for levels opens. After that the player
    // is led to the first of the other items, and without any nothing happens.
    if (!hasLevel(level)) return View().Context()->OnOpenLevelShop(level);
    if (count(others)) View().Context()->OnScrollTo(others[0]);
}

// What is for sale shows the price on the panel's first button.
static Text stateOf(const ItemPanel& panel, bool isOwned, bool isEquipped) {
    if (isEquipped) return WithIcon("<icon=check>", WeaponScreen::Equipped());
    if (isOwned) return WeaponScreen::Owned();
    // Takes the first price button that is switched on, so the panel must have been shown for this
    // record before. If there is none, the null text lets ShowState hide the plate.
    for (auto& offer : panel.object()->getAllBelow<PriceButton>(true))
        if (auto& button = *offer->object(); button.isSelfActive())
            return WithIcon(button.find("Icon")->get<Label>()->text(), offer->priceText->text());
    return {};
}

// ---- weapons

void WeaponScrollViewCell::UpdateContent() {
    auto row = Record<WeaponCellDto>();
    auto& weapon = *(itemInSD = GetWeaponById(row->ID));
    auto& panel = Beside<ArsenalWeaponInfo>();
    bool isEquipped = row->WeaponState == WeaponState::Equipped;
    // Has to come first: stateOf reads the buttons that it sets, the marks and the countdown ask
    // the panel about this record, and a model takes the levels of its parts from there.
    panel.Show(row, itemInSD, false);
    ShowState(row->IsLock ? RequirementOf(weapon) : Text(), stateOf(panel, row->IsPurchase, isEquipped),
              isEquipped);
    ShowModel(CollectItemType::Weapon, weapon.Id);
    waitObj->setActive(panel.CheckWeaponLocked());
    // Not owned, and with neither a gold price, a cash price nor a store product: there is no way
    // to buy it here.
    mailObj->setActive(!row->IsPurchase && !weapon.GoldPrice && !weapon.CashPrice &&
                       weapon.ProductID.isEmpty());
    eventObject->setActive(panel.GetDiscountWeaponEvent() != 0);
    CountDown(panel.GetTimeEndEvent());
}

void WeaponScrollViewCell::OnModel(const Ref<SceneObject>& model) {
    Beside<ArsenalWeaponInfo>().InitAccessory(model, true);
}

void WeaponScrollViewCell::OnClicked() {
    StonepikeAnalytics::LogEvent(EventName::ArsenalGunClick, {{ParameterName::GunName, itemInSD->Name}});
}

void WeaponScrollViewCell::OnUnlockItem() {
    LeadToUnlock(itemInSD->LevelUnlock, itemInSD->UnlockByOtherWeapons);
}

// ---- turrets

void TurretScrollViewCell::UpdateContent() {
    auto row = Record<TurretCellDto>();
    itemInSD = GetTurretById(row->ID);
    auto& panel = Beside<ArsenalTurretInfo>();
    bool isEquipped = row->TurretState == TurretState::Equipped;
    panel.Show(row, itemInSD, false, false);
    ShowState(row->IsLock ? RequirementOf(*itemInSD) : Text(), stateOf(panel, row->IsPurchase, isEquipped),
              isEquipped);
    ShowModel(CollectItemType::Turret, row->ID);
    if (panel.CheckLocked()) CountDown(panel.upgradeNextTime);
}

void TurretScrollViewCell::OnClicked() {
    StonepikeAnalytics::LogEvent(EventName::ArsenalTurretClick,
                                 {{ParameterName::TurretName, itemInSD->Name}});
}

void TurretScrollViewCell::OnUnlockItem() {
    LeadToUnlock(itemInSD->LevelUnlock, itemInSD->UnlockByOtherTurrets);
}

// ---- supporters

void SupporterScrollViewCell::UpdateContent() {
    auto row = Record<SupporterCellDto>();
    auto supporter = GetSupporterById(row->ID);
    auto& panel = Beside<ArsenalSupporterInfo>();
    panel.Show(row, supporter, false);
    // The lock follows from the account level, not from the row as with weapons and turrets. A
    // locked supporter shows its requirement and no level.
    hasLevel(supporter->LevelUnlock)
        ? ShowState(Text(), Format(GearScreenTexts::LevelOf(), row->Level, panel.GetLastLevel()))
        : ShowState(RequirementOf(*supporter), Text());
    ShowModel(CollectItemType::Supporter, row->ID);
}

void SupporterScrollViewCell::OnModel(const Ref<SceneObject>& model) {
    Beside<ArsenalSupporterInfo>().SetUpSupporterLevel(model);
}

// ---- tickets

void TicketScrollViewCell::UpdateContent() {
    auto row = Record<BoosterCellDto>();
    auto ticket = GetTicketById(row->ID);
    auto& panel = Beside<ArsenalTicketInfo>();
    panel.Show(row, ticket);
    if (auto icon = panel.GetIcon(row->ID)) picture->setPicture(icon);
    Text bonus = TicketItem::BonusOf(*ticket);
    // The empty text clears the bonus of the record that the card showed before.
    bonusTxt->setText(bonus ? bonus : "");
    // No requirement is ever passed for a ticket, and with none in stock the plate disappears.
    ShowState(Text(), row->Amount > 0 ? Format(WeaponScreen::InStock(), row->Amount) : Text());
}

}
