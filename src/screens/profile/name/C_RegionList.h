#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollPanel.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/StartUpHolders.h"

namespace game {

// A row of the region picker.
class C_RegionListItem : public Component {
    COMPONENT(C_RegionListItem, Component);
    FIELD(RegionName, Ref<Label>);
    FIELD(RegionImage, Ref<Image>);
};

// The region picker of the two name screens. The screen's entity connects it to the component that asks for
// the region.
class C_RegionList : public TMK_UIComponent {
    COMPONENT(C_RegionList, TMK_UIComponent);
    INPUTS(SocketI_RegionList);
    OUTPUTS(SocketO_RegionList);
    FIELD(list, Ref<ScrollPanel>);
    FIELD(Container, Ref<SceneObject>);   // the rows, which it scrolls
    FIELD(RegionItem, Ref<SceneObject>);  // the template of a row
    FIELD(SearchInput, Ref<InputField>);  // only regions with these letters show
    FIELD(SearchBtn, Ref<Button>);

public:
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    void AddRow(const Text& region, const Ref<Sprite>& flag, bool isCurrent);
    void Search();
    void ShowCurrent();  // in the middle of the list
};

}
