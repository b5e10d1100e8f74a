#pragma once
#include "screens/profile/name/NameScreen.h"

namespace game {

struct AccountInfo;

// Where a player changes nickname, region, avatar and border. A change is free as long as the account has
// free ones of its kind left, and then costs gold. Names and regions are asked for before they are paid;
// pictures are worn as soon as they are picked.
class C_UpdateNameRegion : public NameScreen {
    COMPONENT(C_UpdateNameRegion, NameScreen);
    FIELD(CloseButton, Ref<Button>);
    OPTIONAL_FIELD(BackButton, Ref<Button>);
    FIELD(ChangeNameButton, Ref<Button>);
    FIELD(ChangeRegionButton, Ref<Button>);
    FIELD(ChangeAvatarButton, Ref<Button>);  // saves the avatar that shows, if that has failed
    FIELD(OpenRegionListButton, Ref<Button>);
    FIELD(OpenAvatarListButton, Ref<Button>);
    FIELD(MyRegion, Ref<Image>);  // the account's; the chosen one stands on the button
    FIELD(SelectedRegionText, Ref<Label>);
    FIELD(AvatarImg, Ref<Image>);
    FIELD(BorderImg, Ref<Image>);
    FIELD(goldChnageName, Ref<Label>);
    FIELD(goldChangeRegion, Ref<Label>);
    FIELD(goldChangeAvatar, Ref<Label>);
    FIELD(RegionListPanel, Ref<SceneObject>);
    FIELD(AvatarListPanel, Ref<SceneObject>);

public:
    void OnComponentAwake() override;
    void SocketLink() override;
    void OnComponentCreate() override;

private:
    enum Kind { Name, Region, Avatar };
    int PriceOf(Kind kind) const;
    static int LaterPriceOf(Kind kind);  // when none is free any more
    void GetAccountInfo();
    void ShowAccount();
    void ShowPrices();
    void Open(bool regions);

    void DisplayRegion(Text region, Ref<Sprite> flag) override;
    void DisplayAvatar(int id, Ref<Sprite> picture) override;
    void DisplayBorder(int id, Ref<Sprite> picture);

    void Ask(Kind kind);  // whether to change it, with the price
    void UpdateName();
    void UpdateRegion();
    void UpdateAvatar();

    void Update(Text name, Text region, int avatar, int border);

    Ref<AccountInfo> newAccount;  // as last fetched
    int SelectAvatarId = 0;
};

}
