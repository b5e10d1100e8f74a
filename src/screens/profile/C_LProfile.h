#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/ProfileHolders.h"

namespace game {

class AssetBundleLoading;
class Render3D;
struct AccountInfo;

// Who a player is and what he has achieved: the player himself, with the way to change name and picture, or
// somebody else, whose gear can be looked at.
class C_LProfile : public TMK_UIComponent {
    COMPONENT(C_LProfile, TMK_UIComponent);
    INPUTS(SocketI_LProfile);
    OUTPUTS(SocketO_LProfile);
    FIELD(ContentObj, Ref<SceneObject>);  // hidden while a screen covers it
    OPTIONAL_FIELD(DimFxObj, Ref<SceneObject>);
    FIELD(CharacterImage, Ref<Image>);  // the model of the menu
    FIELD(AssetBundleLoading, Ref<game::AssetBundleLoading>);
    // ---- the account
    FIELD(AvatarImg, Ref<Image>);
    FIELD(BorderImg, Ref<Image>);
    FIELD(DisplayNameTxt, Ref<Label>);
    FIELD(RegionImg, Ref<Image>);
    OPTIONAL_FIELD(RegionTxt, Ref<Label>);
    FIELD(LevelTxt, Ref<Label>);
    FIELD(ExpImg, Ref<Image>);
    FIELD(ExpTxt, Ref<Label>);
    OPTIONAL_FIELD(RankPointTxt, Ref<Label>);
    FIELD(EditProfileGO, Ref<SceneObject>);  // there only on the player's own profile
    FIELD(EditProfileButton, Ref<Button>);
    // ---- what he has achieved
    FIELD(LastOnlineTxt, Ref<Label>);
    FIELD(TimePlayedTxt, Ref<Label>);
    FIELD(HighestRankPointTxt, Ref<Label>);
    FIELD(HighestRankTimeTxt, Ref<Label>);
    FIELD(TotalStarTxt, Ref<Label>);
    // ---- what he carries in defence: machine gun, rocket launcher, turret
    OPTIONAL_FIELD(arsenalBtn, Ref<Button>);
    OPTIONAL_FIELD(arsenalBtn2, Ref<Button>);
    OPTIONAL_FIELD(arsenalBtn3, Ref<Button>);
    OPTIONAL_FIELD(gearPreviews, List<Ref<Render3D>>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;
    void OnCovered(bool isCovered) override;

private:
    bool IsOwn() const { return EditProfileGO->isSelfActive(); }
    void ShowOtherProfile(Text accountId);  // empty: the player
    void ShowOwnProfile();
    void HandleGetOtherProfile(const Text& accountId);
    void TakeOther(const Ref<GetOtherProfileResponseData>& other);
    void PreviewGear(const GetOtherProfileResponseData& other);

    void ShowAccountHUD();
    void ShowPictures(const AccountInfo& account);
    void ShowExp(const AccountInfo& account);
    void ShowGear();
    void UpdateWeaponRender3D(const List<int>& ids, Render3D& preview);
    void UpdateTurretRender3D(Render3D& preview);
    void ShowProfileHUD();
    void ShowStar(const Map<int, int>& stars);
    void DonwloadProgress(float value);

    void ArsenalClicked();
    void Arsenal2Clicked();
    void Arsenal3Clicked();
    void ViewArsenalAccessoryWithWeaponInfo(Ref<Weapon> weapon, Ref<WeaponInfo> info);
    void ViewArsenalShieldWithArmorInfo(Ref<Armor> armor, Ref<ArmorInfo> info);
    void ViewArsenalTurretWithTurretInfo(Ref<Turret> turret, Ref<TurretInfo> info);

    void OnAccountDataChange(Response<GetAccountResponseData> answer);
    void OnWeaponChange(List<Ref<WeaponInfo>> weapons);

    Ref<GetAccountResponseData> AccountInfo;  // of whom it shows
    Ref<GetProfileResponseData> ProfileInfo;
};

}
