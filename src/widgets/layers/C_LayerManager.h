#pragma once
#include "engine/ui/Canvas.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

// The stack of screens and popups, bottom first. Each is made from the template of its name; it is drawn
// above the one before, and gets the top bar that it asks for. What lies below one that is no popup is
// hidden, and told so: TMK_UIComponent::OnCovered. Layers are found by their exact class.
class C_LayerManager : public TMK_UIComponent {
    COMPONENT(C_LayerManager, TMK_UIComponent);
    OUTPUTS(SocketO_LayerManager);
    FIELD_WITH(UseResource, true, bool);  // templates are kept once loaded, and top bars made at once
    FIELD(FirstLayer, Text);              // opened on the first frame; may be empty
    FIELD(canvas, Ref<Canvas>);           // below all layers
    FIELD_WITH(Path, "UI/Layers", Text);  // folder of the templates
    FIELD_WITH(MaxLayer, 15, int);        // one more fits
    FIELD(TopBars, List<Text>);

public:
    List<Ref<E_TMK_UI_Layer>> Layers;
    Text LastLayer;  // is not opened again at once

    // Null when the name is that of the last layer, the stack is full, or there is no such template.
    Ref<E_TMK_UI_Layer> ShowLayer(Text nameLayer);
    void HideLayer(int iHide, bool isReload);               // so many from the top
    void HideLayerT(Ref<E_TMK_UI_Layer> T, bool isReload);  // the lowest of its class
    void HideAllLayer();
    void SetAsLastSibling(Ref<E_TMK_UI_Layer> obj);

    Ref<E_TMK_UI_Layer> GetLayer(const ComponentClass* item);  // the lowest of this class
    Ref<E_TMK_UI_Layer> GetPreLayer();                         // below the top one
    Ref<E_TMK_UI_Layer> GetCurrentLayer();

    void ShowTopBar();           // makes them
    void ShowTopBar(int index);  // only this one, above the top layer
    void ShowTopBar(int index, int sortingOrder);
    void HideTopBar();
    Ref<E_TMK_UI_TopBar> GetTopBar(Text nameLayer);

    void OnComponentAwake() override;
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;
    void Remember(const Text& name, const Ref<SceneObject>& prefab) { templates_.set(name, prefab); }

private:
    Ref<SceneObject> Template(const Text& name);
    Ref<SceneObject> Place(const Ref<SceneObject>& prefab);
    Ref<E_TMK_UI_Layer> CreateLayer(const Text& name);
    void Remove(int index);
    void TellWhatIsCovered();
    void ValidateLayer();
    void CheckTopBar(const Ref<E_TMK_UI_Layer>& layer);
    bool WantsTopBar(const Ref<E_TMK_UI_Layer>& layer, int index);
    void Raise(const Ref<E_TMK_UI_TopBar>& bar, int sortingOrder);
    void RenderMode(const Text& layerName, bool show);
    void ReleaseMemory();
    Routine Unload();

    List<Ref<E_TMK_UI_TopBar>> topBars_;
    Map<Text, Ref<SceneObject>> templates_ = Map<Text, Ref<SceneObject>>::empty();
};

}
