#pragma once
#include "core/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/CarouselCell.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OpacityGroup.h"
#include "widgets/items/ArsenalScrollView.h"
#include "widgets/items/ItemCells.h"

// The cards of an ArsenalScrollView. Each has the panel of its kind beside it, on its own object.
namespace game {

class ItemPanel;
struct Supporter;
struct Turret;
struct Weapon;

// Covers the buttons of an item that is locked, and says what it takes.
class WeaponScrollViewCellHelper : public Component {
    COMPONENT(WeaponScrollViewCellHelper, Component);
    FIELD(lockOnPanel, Ref<SceneObject>);   // while it is locked
    FIELD(lockOffPanel, Ref<SceneObject>);  // while it is not
    FIELD(requirementsText, Ref<Label>);

public:
    void ShowLock(const Text& requirement);  // null: it is not locked
};

// In the middle of the row a card is wide and tells everything. Towards the sides it narrows to its picture,
// its name and its state.
class ArsenalScrollViewCell : public CarouselCell {
    COMPONENT(ArsenalScrollViewCell, CarouselCell);
    FIELD(body, Ref<Button>);
    FIELD(picture, Ref<Image>);  // with an ItemPreview where it shows a model
    FIELD(whole, Ref<OpacityGroup>);
    FIELD(brief, Ref<OpacityGroup>);
    FIELD(briefName, Ref<Label>);
    FIELD(briefState, Ref<Label>);        // on a plate of its own
    FIELD_WITH(briefScale, 0.5f, float);  // of the picture
    FIELD(briefTilt, float);              // degrees: long things stand slanted on a narrow card
    OPTIONAL_FIELD(viewBtn, Ref<Button>);
    OPTIONAL_FIELD(unlockBtn, Ref<Button>);
    OPTIONAL_FIELD(countDownText, Ref<Label>);

public:
    void onCreated() override;
    void onRecord(const Ref<Object>& record) override;
    void onPlace(float place) override;

protected:
    virtual void UpdateContent() {}
    virtual void OnModel(const Ref<SceneObject>& model) {}  // it has come, or shows another record
    virtual void OnClicked() {}
    virtual void OnUnlockItem() {}

    template <class T> Ref<T> Record() const { return record_.as<T>(); }
    template <class T> T& Beside() const { return *object()->get<T>(); }
    ArsenalScrollView& View() const { return static_cast<ArsenalScrollView&>(*carousel()); }
    void ShowModel(CollectItemType kind, int id);
    void ShowState(const Text& requirement, const Text& state, bool isEquipped = false);
    void CountDown(DateTime end);  // and shows the record again then
    void LeadToUnlock(int level, const List<int>& others);

private:
    void OnPressedCell();
    void OnViewPressed();
    void OnModelReady();

    Ref<Object> record_;
    RoutineHandle countDown_;
    bool isInMiddle_ = false;
    bool isLocked_ = false;  // it opens nothing
};

class WeaponScrollViewCell : public ArsenalScrollViewCell {
    COMPONENT(WeaponScrollViewCell, ArsenalScrollViewCell);
    FIELD(eventObject, Ref<SceneObject>);  // while an event cheapens it
    FIELD(waitObj, Ref<SceneObject>);      // it is bought, but not unlocked yet
    FIELD(mailObj, Ref<SceneObject>);      // it is paid for, and waits in the mailbox

private:
    void UpdateContent() override;
    void OnModel(const Ref<SceneObject>& model) override;
    void OnClicked() override;
    void OnUnlockItem() override;

    Ref<Weapon> itemInSD;
};

class TurretScrollViewCell : public ArsenalScrollViewCell {
    COMPONENT(TurretScrollViewCell, ArsenalScrollViewCell);

private:
    void UpdateContent() override;
    void OnClicked() override;
    void OnUnlockItem() override;

    Ref<Turret> itemInSD;
};

class SupporterScrollViewCell : public ArsenalScrollViewCell {
    COMPONENT(SupporterScrollViewCell, ArsenalScrollViewCell);

private:
    void UpdateContent() override;
    void OnModel(const Ref<SceneObject>& model) override;
};

class TicketScrollViewCell : public ArsenalScrollViewCell {
    COMPONENT(TicketScrollViewCell, ArsenalScrollViewCell);
    FIELD(bonusTxt, Ref<Label>);

private:
    void UpdateContent() override;
};

}
