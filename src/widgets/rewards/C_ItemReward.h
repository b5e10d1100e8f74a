#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/RewardHolders.h"

namespace engine {
class SoundClip;
class SoundSource;
}

namespace game {

// Shows one reward: its picture, its name and how much of it. Popups, quests, mails and the shop have it in
// their templates, and `IDLayer` says which arrangement the template has.
class C_ItemReward : public TMK_UIComponent {
    COMPONENT(C_ItemReward, TMK_UIComponent);
    INPUTS(SocketI_ItemReward);
    OUTPUTS(SocketO_ItemReward);
    OPTIONAL_FIELD(ticketParent, Ref<SceneObject>);  // where a ticket's model hangs; else on the picture
    OPTIONAL_FIELD(IconImg, Ref<Image>);
    OPTIONAL_FIELD(SmallIcon, Ref<Image>);  // the sign of a currency beside its amount
    FIELD(IconWeapon, List<Ref<Image>>);    // of weapon cards: what lies behind the weapon, and the weapon
    OPTIONAL_FIELD(NameTxt, Ref<Label>);
    OPTIONAL_FIELD(QuanlityTxt, Ref<Label>);
    FIELD_WITH(SetSize, true, bool);  // pictures of weapons are larger
    FIELD(IDLayer, int);

public:
    enum Layout { GiftCalendar = 1, WeaponCard, SlantingTicket, FreeTicket };

    void SetItem(Ref<RewardItem> reward) { SetItem(reward, "", 0); }
    // `content` stands before an amount of money.
    void SetItem(const Ref<RewardItem>& reward, const Text& content, int dayIndex);
    void SetItem(const Text& quantity, const Text& name);  // without a name both are empty
    void SetQuanlity(const Text& text);
    void SetName(const Text& text);
    void SetActive(bool active) { object()->setActive(active); }  // filling it does not show it again

    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

private:
    // How the template arranges a widget. A cell may show one kind of reward after the other.
    struct AtRest {
        Ref<Graphic> widget;
        Vec2 at, size;
        Quat turn;
        bool isShown;
    };
    void ArrangeAsInTemplate();
    void ShowIcon(const Ref<RewardItem>& reward, int dayIndex);
    void ShowTicket(int id);
    void ShowWeapon(int id);
    void PlaceCurrency(CurrencyId currency);
    void PlaceLastGift();
    Text QuantityOf(const Ref<RewardItem>& reward, const Text& content) const;

    std::vector<AtRest> template_;
    Ref<SceneObject> ticket_;

public:
    // ---- not used by the game
    const Ref<Image>& GetIconImage() const { return IconImg; }
    const Ref<Label>& GetNameTxt() const { return NameTxt; }
};

// Has the sound that fits a reward ready to be played.
class C_ItemRewardSound : public Component {
    COMPONENT(C_ItemRewardSound, Component);
    FIELD(cash, Ref<SoundClip>);
    FIELD(other, Ref<SoundClip>);
    FIELD(mySource, Ref<SoundSource>);

public:
    void SetItem(const Ref<RewardItem>& reward);
};

}
