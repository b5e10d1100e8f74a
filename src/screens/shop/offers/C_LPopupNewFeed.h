#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pager.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/ShopHolders.h"

namespace game {

struct NewFeedData;

// News of weapons and armour as pictures, which turn once by themselves; a press leads to the thing in the
// arsenal. What the player has, or may not have yet, is left out. It shows once the first picture has come.
class C_LPopupNewFeed : public TMK_UIComponent {
    COMPONENT(C_LPopupNewFeed, TMK_UIComponent);
    INPUTS(SocketI_LPopupNewFeed);
    OUTPUTS(SocketO_LPopupNewFeed);
    FIELD(btn_Close, Ref<Button>);
    FIELD(btn_Ok, Ref<Button>);
    FIELD(tgl_Again, Ref<Toggle>);  // not again today
    FIELD(pager, Ref<Pager>);
    // One for each page.
    FIELD(buttons, List<Ref<Button>>);
    FIELD(rawImage, List<Ref<Image>>);
    FIELD(tgl_Next, List<Ref<Toggle>>);
    FIELD_WITH(nextTIme, 2, float);  // seconds from one page to the next

public:
    void SocketLink() override { SocketO->OnBack->Register({this, &C_LPopupNewFeed::CancelButtonClicked}); }
    void SocketUnlink() override { SocketO->OnBack->UnRegister(); }
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    void TakeProfile(Response<GetProfileResponseData> profile);
    void Init();
    bool HandleWeaponError(int id) const;  // whether its news is left out
    bool HandleArmorError(int id) const;
    bool MeetsRequirement(const List<int>& require) const;
    Routine LoadFeedImage(Text address, int index);
    Routine AutoChangeImage(Ref<Toggle> indicator, int index);
    void RemovePage(int index);
    void CancelButtonClicked();
    void Hide() { SocketO->HideThis->Publish(); }

    Ref<GetAccountResponseData> AccountInfo;
    Ref<GetProfileResponseData> ProfileInfo;
};

}
