#pragma once
#include "config/model/Enumerations.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "framework/messaging/Messages.h"

namespace game {

class DetailBackpackItem;
struct BoosterInfo;
struct SupporterInfo;
struct TicketInfo;
struct WeaponInfo;

// A place in the backpack: a weapon, booster, supporter or ticket, or a free slot. It holds the account's own
// record, and fills the detail panel when it is chosen.
class BackpackItem : public Component {
    COMPONENT(BackpackItem, Component);
    OPTIONAL_FIELD(nameTxt, Ref<Label>);
    OPTIONAL_FIELD(desTxt, Ref<Label>);
    OPTIONAL_FIELD(quanlityTxt, Ref<Label>);  // amount or level
    FIELD(iconImg, Ref<Image>);
    FIELD(ticketImg, Ref<SceneObject>);         // holds a ticket's card
    FIELD(ntfImg, Ref<SceneObject>);            // it goes into battle
    OPTIONAL_FIELD(moreImg, Ref<SceneObject>);  // the slot is free
    OPTIONAL_FIELD(newImg, Ref<SceneObject>);
    OPTIONAL_FIELD(On_own, Ref<SceneObject>);  // shown for tickets
    OPTIONAL_FIELD(myTgl, Ref<Toggle>);
    OPTIONAL_FIELD(detailItem, Ref<DetailBackpackItem>);
    FIELD(Layer_ID, int);  // 1: supporters are described in short

public:
    // At most one of these is set.
    Ref<SupporterInfo> supporterInfo;
    Ref<WeaponInfo> weaponInfo;
    Ref<BoosterInfo> boosterInfo;
    Ref<TicketInfo> ticketInfo;
    MESSAGE_FIELD(SocketO_AutoEquipTicket, TED_VoidMessage<>);  // a free slot for tickets was chosen

    void onCreated() override;

    virtual void SetActive(bool active);  // hidden, it forgets its item
    virtual void SetData(const Ref<SupporterInfo>& owned, bool setNtf);
    virtual void SetData(const Ref<WeaponInfo>& owned, bool setNtf, int equippedId);
    virtual void SetData(const Ref<BoosterInfo>& owned, bool setNtf);
    virtual void SetData(const Ref<TicketInfo>& owned, bool setNtf);  // setNtf: the mark follows its state
    void SetMoreTicket(bool isMore);
    void SetMore(bool isMore);

    void ValidateToggle();
    bool GetToggleActive() const { return myTgl && myTgl->isOn(); }
    bool IsHuntingBooster() const;

private:
    struct Look {
        Ref<Sprite> icon;
        Text name, description, amount;
        std::optional<bool> isMarked;  // none: as it was
        bool isNew;
    };
    void Forget();
    void Show(const Look& look);
    void OnToggleChanged(bool on);

    bool isTicketSlot_ = false;
    int equippedId_ = 0;
};

// The chosen item in full, with what can be done with it.
class DetailBackpackItem : public BackpackItem {
    COMPONENT(DetailBackpackItem, BackpackItem);
    FIELD(equipBtn, Ref<SceneObject>);
    FIELD(unequipBtn, Ref<SceneObject>);
    FIELD(buyBtn, Ref<SceneObject>);
    FIELD(viewUpgradeBtn, Ref<SceneObject>);

public:
    MESSAGE_FIELD(SocketO_ChooseTicket, TED_VoidMessage<>);

    bool GetActive() const { return object()->isSelfActive(); }
    void SetActive(bool active) override;
    void SetData(const Ref<SupporterInfo>& owned, bool setNtf) override;
    void SetData(const Ref<WeaponInfo>& owned, bool setNtf, int equippedId) override;
    void SetData(const Ref<BoosterInfo>& owned, bool setNtf) override;
    void SetData(const Ref<TicketInfo>& owned, bool setNtf) override;

private:
    struct Offered {
        bool equip = false, unequip = false, buy = false, upgrade = false;
    };
    void Offer(Offered steps);
};

}
