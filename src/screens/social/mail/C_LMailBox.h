#pragma once
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/MailHolders.h"

namespace game {

class E_MailNewScrollViewRow;
class E_MailPurchaseScrollViewRow;
class E_MailRewardScrollViewRow;

// The player's mail in three tabs: news, rewards, and what was bought. A tab's letters are made when it is
// first shown, and keep their places until the screen closes. Those that come later lie on top.
class C_LMailBox : public TMK_UIComponent {
    COMPONENT(C_LMailBox, TMK_UIComponent);
    INPUTS(SocketI_MailBox);
    OUTPUTS(SocketO_LMailBox);
    FIELD(NewsToggle, Ref<Toggle>);
    FIELD(RewardsToggle, Ref<Toggle>);
    FIELD(PurchaseToggle, Ref<Toggle>);
    FIELD(ScrollView_MailNew, Ref<SceneObject>);
    FIELD(ScrollView_MailReward, Ref<SceneObject>);
    FIELD(ScrollView_MailPurchase, Ref<SceneObject>);
    FIELD(MailNewScrollViewRowParent, Ref<SceneObject>);
    FIELD(MailRewardScrollViewRowParent, Ref<SceneObject>);
    FIELD(MailPurchaseScrollViewRowParent, Ref<SceneObject>);
    FIELD(MailNewScrollViewRow, Ref<SceneObject>);  // templates of the letters
    FIELD(MailRewardScrollViewRow, Ref<SceneObject>);
    FIELD(MailPurchaseScrollViewRow, Ref<SceneObject>);
    FIELD(MailNewNtfImg, Ref<SceneObject>);  // something is unread, or unclaimed
    FIELD(MailRewardNtfImg, Ref<SceneObject>);
    FIELD(MailPurchaseNtfImg, Ref<SceneObject>);
    FIELD(NoMail, Ref<SceneObject>);  // stands in for the letters of an empty tab

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    template <class Data> struct Tab;
    Tab<GetMailNewsResponseData> news();
    Tab<GetMailRewardResponseData> rewards();
    Tab<GetMailPurchaseResponseData> purchases();

    template <class Data> void Link(Tab<Data> (C_LMailBox::*tab)());
    template <class Data> void Open(Tab<Data> (C_LMailBox::*tab)());
    template <class Data> void Show(const Tab<Data>& tab);
    template <class Data> void Build(const Tab<Data>& tab);
    template <class Data> void ShowNtf(const Tab<Data>& tab);

    // What one tab has last received, and how many of its letters were made; -1: it was not shown yet.
    template <class Data> struct Mailbag {
        Ref<Data> data;
        int made = -1;
    };
    Mailbag<GetMailNewsResponseData> news_;
    Mailbag<GetMailRewardResponseData> rewards_;
    Mailbag<GetMailPurchaseResponseData> purchases_;
    void ShowTab(int tab);
    void ShowMarks();
    int tabType = 1;  // 3 starts on the purchases
    bool isOpen_ = false;
};

}
