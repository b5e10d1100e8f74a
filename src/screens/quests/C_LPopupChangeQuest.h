#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/DialogHolders.h"

namespace game {

struct Phrase;

// Asks whether a quest of the day is to be exchanged: at first for free, then for an advert, and a few times
// a day only. The quest screen hears that the advert was watched, and exchanges it.
class C_LPopupChangeQuest : public TMK_UIComponent {
    COMPONENT(C_LPopupChangeQuest, TMK_UIComponent);
    INPUTS(SocketI_LPopupChangeQuest);
    OUTPUTS(SocketO_LPopupChangeQuest);
    FIELD(txt_Content, Ref<Label>);
    FIELD(btn_Close, Ref<Button>);
    FIELD(btn_Action, Ref<Button>);
    FIELD(txt_Action, Ref<Label>);
    FIELD(obj_Loading, Ref<SceneObject>);  // while an advert is on its way

public:
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    enum class Price { None, Advert, Full, Unknown };  // Full: not again today
    Price PriceOfNext() const;
    void GetContent();
    void ActionButtonClicked();
    void OnVideoRequest();
    void OnVideoLoaded();
    void OnVideoFailedToLoad();
    void Show(const Phrase& action, const Phrase& content, bool isLoading = false);

    Price price = Price::Full;
};

}
