#pragma once
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/TopBarHolders.h"

namespace game {

// Cash and gold in the top bar, each a way to the shop. What is earned counts up, what is spent goes at once.
class C_Currency : public TMK_UIComponent {
    COMPONENT(C_Currency, TMK_UIComponent);
    INPUTS(SocketI_CCurrency);
    OUTPUTS(SocketO_CCurrency);
    FIELD(CashTxt, Ref<Label>);
    FIELD(GoldTxt, Ref<Label>);
    FIELD(CashBtn, Ref<Button>);
    FIELD(GoldBtn, Ref<Button>);
    FIELD(ShopBtm, Ref<Button>);
    FIELD(cashNtfObject, Ref<SceneObject>);  // the shop has an offer
    FIELD(goldNtfObject, Ref<SceneObject>);
    FIELD(cashEffectObject, Ref<SceneObject>);  // shown when the amount rises
    FIELD(goldEffectObject, Ref<SceneObject>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    struct Counter {
        int64_t& shown;  // also by a bar before this one; 0 until the first time
        Ref<Label> text;
        Ref<SceneObject> effect;
        Tween* tween;
    };
    Counter cash() { return {currentCash, CashTxt, cashEffectObject, &cashTween_}; }
    Counter gold() { return {currentGold, GoldTxt, goldEffectObject, &goldTween_}; }
    void Show(Counter counter, int64_t amount);
    void CountUp(Counter counter, int64_t amount);
    Routine CountUpLater();

    void GetAccountInfo();
    void ShowCurrenciesHUD();
    void ShowCurrenciesNtf();
    void OnCurrencyChange(int64_t gold, int64_t cash);
    void OnLayerCreate(Ref<E_TMK_UI_Layer> layer);
    void GoldClicked() { OpenShop(ShopTab::Tabs::Gold); }
    void CashClicked() { OpenShop(ShopTab::Tabs::Cash); }
    void OpenShop(ShopTab::Tabs tab);

    static inline int64_t currentCash = 0, currentGold = 0;

    Ref<GetAccountResponseData> AccountInfo;
    Tween cashTween_, goldTween_;
};

}
