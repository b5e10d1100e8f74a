/*
 * Drives the map of missions: region tabs that explain their lock, mission nodes that show their
 * state and publish a click, and the dashed way between nodes. A node is first given its mission
 * by Init, which also stores whether it is open. ShowWarning then draws locks, stars and colours
 * from that stored state, so it must come after Init. The derived nodes add their own pictures and
 * hand over to the base for what they share.
 */
#include "screens/play/MapNodes.h"
#include "config/model/Common.h"
#include "config/model/Dunecrest.h"
#include "config/model/Missions.h"
#include "engine/draw/Painter.h"
#include "engine/motion/Tween.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Dunecrest.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(CampaignMapItem);
REGISTER_COMPONENT(NodeItem);
REGISTER_COMPONENT(NodeItem_Normal);
REGISTER_COMPONENT(NodeItem_Boss);
REGISTER_COMPONENT(NodeItem_TryWeapon);
REGISTER_COMPONENT(MapWay);

constexpr Color White, Black{0, 0, 0, 1};

// Accepts null because some of the pictures are optional fields.
static void show(const Ref<Graphic>& part, bool shown) {
    if (part) part->object()->setActive(shown);
}

// ---- regions

void CampaignMapItem::onCreated() {
    mouseSystem->PointerClick->AddListener({this, &CampaignMapItem::OnPointerClick});
}

void CampaignMapItem::SetLock(bool isLock, int region) {
    region_ = region;
    nameTxt->setText(ConfigDataHelper::GetDunecrestNameByScore(region));
    // The flag becomes an opacity of 1 or 0, and OnPointerClick reads the lock back from it by
    // comparing with exactly 1.
    lockGroup->setOpacity(isLock);
    lockGroup->setCatchesPointer(isLock);
    BorderImg->setEnabled(!isLock);
    myToggle->setInteractable(!isLock);
}

void CampaignMapItem::OnPointerClick() {
    if (lockGroup->opacity() != 1) return;
    if (!ConfigDataHelper::GetDunecrestConfigByScore(region_))
        return SocketO_ShowPopupOk->Publish(PopupContent::MissionLocked());
    // A region opens after the one before it: for region 3, the message names region 2 followed by
    // " 9".
    Text lastBefore = ConfigDataHelper::GetDunecrestNameByScore(region_ - 1) + " 9";
    SocketO_ShowPopupOk->Publish(Format(PopupContent::ui_mission_unlock_newmap(), lastBefore));
}

// ---- any mission

NodeItem::NodeItem() = default;
NodeItem::~NodeItem() = default;
void NodeItem::onActivated() { myButton->onClick.add({this, &NodeItem::MyButtonClicked}); }
void NodeItem::onDeactivated() { myButton->onClick.remove({this, &NodeItem::MyButtonClicked}); }

// Without a mission the button is hidden and the rest is left as it was. The index counts from 0,
// so index 0 is shown as number 1.
void NodeItem::Init(Ref<ModeDunecrestConfig> config, int index, bool isUnlock, ModeType modeType) {
    myButton->object()->setActive(bool(config));
    modeType_ = modeType;
    isUnlock_ = isUnlock;
    if (!config) return;
    mission_ = config;
    index_ = index;
    auto& fight = config->FightConfig;
    if (myName && fight) myName->setText(Format("{0} {1}", toUpper(translate(fight->Name)), index + 1));
    if (myLevel && fight && fight->Range)
        myLevel->setText(Format("{0}: {1}", toUpper(translate("Level")), fight->Range->Min));
}

void NodeItem::MyButtonClicked() {
    if (mission_) SocketO_ShowDunecrestInfo->Publish(mission_, index_, isUnlock_, modeType_);
}

// Runs from the node's colour to one halfway to white: a channel of 0.2 gives 0.6. It reads the
// colour of stateImg, so an override that changes that colour must do so before calling this.
void NodeItem::ShowWarning(bool, int) {
    if (!stateImg || !gradientImage) return;
    Color own = stateImg->color();
    gradientImage->SetColors({(own.r + 1) / 2, (own.g + 1) / 2, (own.b + 1) / 2, (own.a + 1) / 2}, own);
}

// With 2 stars, the first two pictures are white and opaque and the third is black at half
// opacity. On a locked node none are drawn.
void NodeItem::ShowStars(int stars) {
    for (int i = 0; i < startImgs.size(); ++i) {
        startImgs[i]->setEnabled(isUnlock_);
        startImgs[i]->setColor(i < stars ? White : Black);
        startImgs[i]->setOpacity(i < stars ? 1 : 0.5f);
    }
}

void NodeItem::SelectItem(bool selected) {
    if (ator && ator->isRunning()) {
        ator->setFlag("IsSelected", selected);
        if (selected) ator->setTrigger("Disabled");
    }
    Tween::localScale(*object(), selected ? selectedScale : Vec3(1), 0.2f);
}

// ---- its kinds

void NodeItem_Normal::MyButtonClicked() {
    NodeItem::MyButtonClicked();
    // Leaves the stars from the last ShowWarning in the shared player state, for whoever handles
    // the opened mission.
    player().CurrentDunecrestStar = myStar_;
}

void NodeItem_Normal::ShowWarning(bool showWarning, int stars) {
    myStar_ = stars;
    show(lockImg, !isUnlock_);
    show(lineImg, isUnlock_);
    show(warningImg, isUnlock_ && showWarning);
    show(doneImg, isUnlock_ && !showWarning);
    ShowStars(stars);
    // Must precede the base call at the end, which builds the gradient from this colour.
    stateImg->setColor(!isUnlock_ ? White : showWarning ? warningImg->color() : doneImg->color());
    if (myName && nameBackgroundImg) {
        auto* plate = Rectangle::of(*nameBackgroundImg->object());
        // The plate follows the text set by Init, with 50 units to spare: a name 120 wide gets a
        // plate of 170. Its height is kept.
        plate->setSize({myName->preferredWidth() + 50, plate->size().y});
    }
    NodeItem::ShowWarning(showWarning, stars);
}

// The line is switched along with the node, but the way to a locked mission stays hidden even when
// the node is shown.
void NodeItem_Normal::SetActive(bool active) {
    NodeItem::SetActive(active);
    show(lineImg, active && isUnlock_);
}

void NodeItem_Normal::SelectItem(bool selected) {
    NodeItem::SelectItem(selected);
    if (nameBackgroundImg) nameBackgroundImg->setColor(selected ? White : Black);
    if (myName) myName->setColor(selected ? Black : White);
}

void NodeItem_Boss::ShowWarning(bool showWarning, int stars) {
    show(lockImg, !isUnlock_);
    show(iconImg, isUnlock_);
    ShowStars(stars);
    NodeItem::ShowWarning(showWarning, stars);
}

// A trial already won swallows the click, so nothing is published.
void NodeItem_TryWeapon::MyButtonClicked() {
    if (!isDone_) NodeItem::MyButtonClicked();
}

void NodeItem_TryWeapon::SetDone(bool isDone) {
    isDone_ = isDone;
    show(doneImg, isDone);
}

// ---- the way

void MapWay::draw(Painter& painter, const Showing& look) {
    if (!from->isActive() || !to->isActive()) return;
    // Both ends are converted to this widget's own space at each draw, so the line follows them
    // when they move.
    Vec2 start(object()->toLocal(from->position())), way = Vec2(object()->toLocal(to->position())) - start;
    float length = glm::length(way);
    // A dash is drawn only if it ends before the target. With a length of 100 and dashes of 18,
    // they start at 0, 36 and 72; the next would start at 108. At length 0 the loop never runs, so
    // nothing is divided by zero.
    for (float at = 0; at + dash < length; at += 2 * dash) {
        const Vec2 ends[] = {start + way * (at / length), start + way * ((at + dash) / length)};
        painter.line(ends, width, color());
    }
}

}
