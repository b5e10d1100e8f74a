#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/MailHolders.h"

namespace game {

struct MailReward;
struct MailRewardIAP;

// A letter in a list of the mailbox. A tap opens it, closes the others, and tells the server that it was
// read.
class MailRow : public TMK_UIComponent {
    COMPONENT(MailRow, TMK_UIComponent);
    FIELD(ToggleBtn, Ref<Button>);  // the envelope: title, date and marks
    FIELD(TitleTxt, Ref<Label>);
    FIELD(DayTxt, Ref<Label>);
    FIELD(Letter, Ref<SceneObject>);  // what the envelope holds
    FIELD(ContentTxt, Ref<Label>);
    FIELD(ntfImg, Ref<Image>);    // still to be read, or claimed
    FIELD(doneMail, Ref<Image>);  // was read, or claimed
    FIELD(ObjDone, Ref<SceneObject>);

public:
    void OnComponentCreate() override;

    static void CloseAll(const SceneObject& list);
    static void RefreshAll(const SceneObject& list);  // the marks

    // Writes what a server has sent: a term of the game's texts, or plain words. In these <b> means nothing,
    // and the two letters "\n" are a new line.
    static void Write(const Ref<Label>& label, const Text& content);
    static void Write(const Ref<Label>& label, const Text& content, const Text& first,
                      const Text& second = "");

protected:
    virtual void ShowMarks();
    virtual void Read() {}                 // whenever it opens
    virtual float OpenHeight() const = 0;  // of the whole row
    void ShowDate(DateTime received);

    Ref<MailNews> mail_;  // the account's own: its marks change there, too

private:
    void ToggleClicked();
    void SetOpen(bool open);
    void LeaveDragsToList();
    void ScrollHere();

    bool isOpen_ = false;
};

// A letter of news.
class C_MailNewScrollViewRow : public MailRow {
    COMPONENT(C_MailNewScrollViewRow, MailRow);
    INPUTS(SocketI_MailNewScrollViewRow);
    OUTPUTS(SocketO_MailNewScrollViewRow);
    OPTIONAL_FIELD(updateBtn, Ref<Button>);  // leads to the store, in the letter about a new version

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    void SetMailNew(Ref<MailNews> mail);
    void Read() override;
    float OpenHeight() const override;
};

// A letter with rewards in it.
class RewardMailRow : public MailRow {
    COMPONENT(RewardMailRow, MailRow);
    FIELD(ClaimBtn, Ref<Button>);
    FIELD(ItemReward, Ref<SceneObject>);  // the template of a reward
    FIELD(ItemRewardParent, Ref<SceneObject>);

public:
    void OnComponentCreate() override;

protected:
    struct Messages {
        Ref<TED_ReturnMessage<Text, Response<Record>>> read;
        Ref<TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>> claim;
        Ref<TED_VoidMessage<List<Ref<RewardItem>>>> showPopupReward;
    };
    virtual Messages messages() const = 0;
    virtual List<Ref<RewardItem>> Rewards() const = 0;  // as they are shown

    MailReward& mail() const;
    void ShowRewards(const List<Ref<RewardItem>>& rewards);
    void ShowMarks() override;
    void Read() override;

private:
    void OnRead();
    void ClaimClicked();
    void OnClaimed(Ref<ClaimRewardsResponseData> answer);
};

class C_MailRewardScrollViewRow : public RewardMailRow {
    COMPONENT(C_MailRewardScrollViewRow, RewardMailRow);
    INPUTS(SocketI_MailRewardScrollViewRow);
    OUTPUTS(SocketO_MailRewardScrollViewRow);

public:
    void SocketLink() override;
    void OnComponentDestroy() override;

private:
    void SetMailReward(Ref<MailReward> mail);
    Messages messages() const override;
    List<Ref<RewardItem>> Rewards() const override;
    float OpenHeight() const override { return 590; }
};

// What was bought in the store lies in such a letter.
class C_MailPurchaseScrollViewRow : public RewardMailRow {
    COMPONENT(C_MailPurchaseScrollViewRow, RewardMailRow);
    INPUTS(SocketI_MailPurchaseScrollViewRow);
    OUTPUTS(SocketO_MailPurchaseScrollViewRow);

public:
    void SocketLink() override;
    void OnComponentDestroy() override;

private:
    void SetMailRewardIAP(Ref<MailRewardIAP> mail);
    void ShowTexts(const MailRewardIAP& mail);
    Messages messages() const override;
    List<Ref<RewardItem>> Rewards() const override;
    float OpenHeight() const override;
};

}
