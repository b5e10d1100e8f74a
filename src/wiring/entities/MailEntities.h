#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The entities of the mail box with its rows, and the leaderboards.
namespace game {

class C_FacebookManager;
class C_LLeaderBoard;
class C_LMailBox;
class C_MailNewScrollViewRow;
class C_MailPurchaseScrollViewRow;
class C_MailRewardScrollViewRow;

class E_LMailBox : public E_TMK_UI_Layer {
    COMPONENT(E_LMailBox, E_TMK_UI_Layer);
    PART(C_LMailBox);
};

class E_LLeaderBoard : public E_TMK_UI_Layer {
    COMPONENT(E_LLeaderBoard, E_TMK_UI_Layer);
    PART(C_LLeaderBoard);
    PART(C_FacebookManager);

protected:
    const Connections* inside() const override;
};

class E_MailNewScrollViewRow : public TMK_UIExtendEntity {
    COMPONENT(E_MailNewScrollViewRow, TMK_UIExtendEntity);
    PART(C_MailNewScrollViewRow);
};

class E_MailRewardScrollViewRow : public TMK_UIExtendEntity {
    COMPONENT(E_MailRewardScrollViewRow, TMK_UIExtendEntity);
    PART(C_MailRewardScrollViewRow);
};

class E_MailPurchaseScrollViewRow : public TMK_UIExtendEntity {
    COMPONENT(E_MailPurchaseScrollViewRow, TMK_UIExtendEntity);
    PART(C_MailPurchaseScrollViewRow);
};

// How the mail box connects each row that it makes; it is their "E_LMailBox".
extern const Connections newsMailRow, rewardMailRow, purchaseMailRow;

}
