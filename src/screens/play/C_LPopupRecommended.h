#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "widgets/offers/GearDealer.h"
#include "wiring/holders/LoadoutHolders.h"

namespace engine {
class Image;
}

namespace game {

// One thing that a mission asks for, with the one step that brings the player nearer to it.
class GearCard : public Component {
    COMPONENT(GearCard, Component);
    FIELD(picture, Ref<Image>);
    FIELD(nameTxt, Ref<Label>);
    FIELD(viewBtn, Ref<Button>);
    FIELD(tick, Ref<SceneObject>);
    FIELD(stepBtn, Ref<Button>);

public:
    struct Look {
        Ref<Sprite> picture;
        Text name;
        Action<void()> view;
        GearStep step;
    };
    void Show(const Look& look);
};

// The gear that a mission recommends or requires, held against the account. What is missing can be bought and
// equipped on the spot. On the main menu it has no widgets and only answers whether something is missing.
class C_LPopupRecommended : public TMK_UIComponent {
    COMPONENT(C_LPopupRecommended, TMK_UIComponent);
    INPUTS(SocketI_LPopupRecommended);
    OUTPUTS(SocketO_LPopupRecommended);
    OPTIONAL_FIELD(btn_Close, Ref<Button>);
    OPTIONAL_FIELD(btn_Ok, Ref<Button>);
    OPTIONAL_FIELD(txt_Title, Ref<Label>);
    OPTIONAL_FIELD(ItemScrollViewBG, Ref<SceneObject>);  // shown while there are cards
    OPTIONAL_FIELD(gearCards, List<Ref<GearCard>>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

    bool GetRecommendedEnable() { return !(passGun && passTurret && passAmmo); }

private:
    struct Requirements {
        List<int> weapons, turrets;
        bool exactly = false;
    };

    void OnUpdateDunecrestInfo(Ref<ModeDunecrestConfig> config, int index, bool forcePlay);
    void OnUpdateDunecrestInfo2(Ref<ModeDunecrestConfig> config, int index, bool forcePlay);
    void OnUpdateInfo(const Ref<ModeDunecrestConfig>& config, int index, bool forcePlay, bool missingOnly);
    void OnWeaponChanged(List<Ref<WeaponInfo>>);
    void OnTurretChanged(List<Ref<TurretInfo>>);
    void Refresh();
    void OnInitIAPComplete();
    void OKButtonClicked();
    Routine Update(Requirements required, bool forcePlay, bool missingOnly);
    template <class T> Routine Fetch(Ref<TED_ReturnMessage<Response<T>>> request, Ref<T>& data, bool& isDone);
    std::vector<GearCard::Look> Judge(const Requirements& required, bool missingOnly);
    void ShowCards(const std::vector<GearCard::Look>& looks);

    GearCard::Look WeaponCard(const Ref<Weapon>& weapon);
    GearCard::Look AmmoCard(const Ref<Weapon>& weapon);
    GearCard::Look TurretCard(int id);
    void HandleViewWeapon(int id);

    GearDealer dealer_;
    Ref<GetEventsResponseData> offers_;
    Ref<ModeDunecrestConfig> modeDunecrestConfig;
    int index_ = 0;
    bool isGetAccountDone = false, isGetProfileDone = false, isGetPlayerOfferDone = false;
    bool passGun = true, passTurret = true, passAmmo = true;
    RoutineHandle update_;
};

}
