#pragma once
#include "engine/ui/Arrangement.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/ProfileHolders.h"

namespace game {

struct AvatarItem;

// A picture of the list: an avatar or a border. The large preview is one, too.
class C_AvatarListItem : public Component {
    COMPONENT(C_AvatarListItem, Component);
    FIELD(AvatarImage, Ref<Image>);
    OPTIONAL_FIELD(OtherAvatarImage, Ref<Image>);   // the border around an avatar, or the avatar in a border
    OPTIONAL_FIELD(ItemForNone, Ref<SceneObject>);  // marks the border that stands for none
    OPTIONAL_FIELD(LockImage, Ref<SceneObject>);
    OPTIONAL_FIELD(LockTxt, Ref<Label>);  // what opens it
    OPTIONAL_FIELD(LockLabelTxt, Ref<SceneObject>);
    OPTIONAL_FIELD(UnselectImage, Ref<SceneObject>);  // dims what is locked
    OPTIONAL_FIELD(anim, Ref<Component>);             // runs while it is selected
    OPTIONAL_FIELD(PriceTxt, Ref<Label>);
    OPTIONAL_FIELD(InUseTxt, Ref<SceneObject>);
    OPTIONAL_FIELD(SelectObject, Ref<SceneObject>);
    OPTIONAL_FIELD(nameTxt, Ref<Label>);
    OPTIONAL_FIELD(descriptionTxt, Ref<Label>);

public:
    void Show(const AvatarItem& item, const Text& lock);  // which is empty for what is open
    void ShowOtherImg(int id);
    void Mark(bool selected, bool inUse);
};

// The avatars that a player may choose from, or the borders. What is open can be worn at once, and some of
// the rest be bought; the preview shows it together with the chosen one of the other list.
class C_AvatarList : public TMK_UIComponent {
    COMPONENT(C_AvatarList, TMK_UIComponent);
    INPUTS(SocketI_AvatarList);
    OUTPUTS(SocketO_AvatarList);
    FIELD_WITH(isAvatar, true, bool);  // false: borders
    FIELD(ItemPrefab, Ref<SceneObject>);
    FIELD(Container, Ref<Grid>);
    FIELD(SelectAvatar, Ref<C_AvatarListItem>);  // the preview
    FIELD(EquipButton, Ref<Button>);
    FIELD(EquippedButton, Ref<Button>);
    FIELD(BuyButton, Ref<Button>);
    OPTIONAL_FIELD(BackButton, Ref<Button>);
    OPTIONAL_FIELD(RegionListPanel, Ref<SceneObject>);  // holds the list; the back button hides it
    OPTIONAL_FIELD(E_LLoading, Ref<SceneObject>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    struct Cell {
        Ref<AvatarItem> item;
        Ref<C_AvatarListItem> widget;
        Text lock;
    };
    void GetAccountInfo();
    void Show(Response<GetAccountResponseData> answer);
    void TakeTops(Response<GetTopDCLeaderboardResponseData> answer);
    void Reshow();
    void AddCells();
    void Select(int id);
    void ShowChoice();
    Text GetLockContent(const AvatarItem& item) const;
    void HandleEquipButtonClicked();
    void Wear(int id);  // what is selected, told as this id
    void HandleBuyButtonClicked();
    void Bought();
    void Back();
    void ReceiveAvatar(int id, Ref<Sprite>) { SelectAvatar->ShowOtherImg(id); }
    void ReceiveBorder(int id, Ref<Sprite>) { SelectAvatar->ShowOtherImg(id); }

    Ref<GetAccountResponseData> AccountInfo;
    List<int32_t> tops_;  // the places that the player holds; null while they are not known
    std::vector<Cell> cells_;
    int currentAvatarId = 0, equippedAvatarId = 0;  // selected, and worn

public:
    // ---- not used by the game
    // From its answer on, pictures of the leaderboard's best are locked for all others.
    void GetTopDCLeaderboard();
};

}
