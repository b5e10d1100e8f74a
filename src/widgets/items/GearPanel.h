#pragma once
#include "widgets/WeaponStats.h"
#include "widgets/items/ItemPanel.h"
#include <functional>
#include <vector>

namespace game {

struct UnlockInfo;

// The panel of gear that is upgraded as a whole, level by level: a turret, an armour or a supporter.
class GearPanel : public ItemPanel {
    COMPONENT(GearPanel, ItemPanel);
    OPTIONAL_FIELD(byGroup, Ref<SceneObject>);          // holds the buttons that buy
    OPTIONAL_FIELD(byTxt, Ref<Label>);                  // what these are for
    OPTIONAL_FIELD(upgradeGroup, Ref<SceneObject>);     // those of the next level
    OPTIONAL_FIELD(upgradeAllGroup, Ref<SceneObject>);  // that of all levels at once
    OPTIONAL_FIELD(goldUpgradeButton, Ref<PriceButton>);
    OPTIONAL_FIELD(cashUpgradeButton, Ref<PriceButton>);
    OPTIONAL_FIELD(upgradeAllButton, Ref<PriceButton>);
    OPTIONAL_FIELD(upgradeTxt, Ref<Label>);  // what the buttons of the next level are for
    // ---- during a wait
    OPTIONAL_FIELD(anvilObj, Ref<SceneObject>);    // holds the rest
    OPTIONAL_FIELD(waitTxt, Ref<Label>);           // for what it waits
    OPTIONAL_FIELD(nextValueText, Ref<Label>);     // for the owner's countdown
    OPTIONAL_FIELD(skipButton, Ref<PriceButton>);  // ends it
    OPTIONAL_FIELD(adsButton, Ref<Button>);

public:
    // Which level the rows compare the present one with.
    enum class View { None = -1, Current, Next, Max };

    Action<void(int, bool byCash)> OnUpgrade, OnUpgradeAll;
    Action<void(int, bool byCash, bool byAds)> OnUnlockUpgrade;

    bool haveTimeUnlockUpgrade = false;  // a minute or more of a wait is left
    bool haveUnlockUpgrade = false;      // that, or it waits for adverts
    DateTime upgradeNextTime;            // when the wait ends

    bool GetPurchase() const { return gear_.isOwned; }
    int GetLevel() const { return gear_.level; }
    int GetLastLevel() const { return int(gear_.steps.size()) - 1; }
    bool GetMaxUpgrade() const { return gear_.level >= GetLastLevel(); }
    bool CheckLocked() const;  // the next upgrade must wait

    // Shows the buttons that belong to the view. Says whether it is another one than before.
    bool ShowUpgradeALl(View view);
    void ShowRows(View view);

protected:
    // An item of the configuration, as its owner has it.
    struct Gear {
        int id = 0;
        Text name, description;
        std::vector<Ref<UpgradeInfo>> steps;   // by level; some may be null
        int cash = 0, gold = 0, oldGold = 0;   // its price
        int upgradeCash = 0, upgradeGold = 0;  // of which each level costs its share
        Ref<UnlockInfo> firstWait;             // after the purchase
        bool isLocked = false;                 // it is not for sale yet
        bool isOwned = false, isEquipped = false;
        bool isWorn = true;  // it is equipped, and waits after upgrades
        int level = 0, ads = 0;
        DateTime since;  // the last upgrade
    };
    // The levels that a row tells of.
    struct Levels {
        int now, last, compared;
    };

    void Show(Gear gear, bool isView, bool viewUpgrade);
    virtual void FillRows(const Levels& levels) {}
    // `value` gives the row's number at a level. A row whose number is 0 hides. One that is 0 at the last
    // level only tells the present number as the highest, unless it can end at nothing.
    void FillRow(const Ref<WeaponAbility>& row, const StatLook& look, const Levels& levels,
                 const std::function<float(int)>& value, bool canEndAtNothing = false) const;

    View view_ = View::None;

private:
    void DeactiveAllButton() override;
    void ShowItemPurchase(bool equipped);
    void ShowItemNotPurchase();
    void ShowUpgrade();
    void ShowUpgradeAll();
    void ShowWait();
    Routine ShowUnlockPrice(Ref<UnlockInfo> wait);
    bool CheckLocked(const Ref<UnlockInfo>& wait) const;
    Ref<UnlockInfo> WaitOfLevel() const;
    int PriceOfLevel(int level, bool byCash) const;

    Gear gear_;
    RoutineHandle unlockPrice_;
};

}
