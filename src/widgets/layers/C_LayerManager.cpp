/*
 * Keeps a stack of UI layers in Layers, the last one being on top, and answers the messages that
 * open, close and find them. ShowLayer copies a template, adds it and gives it a sorting order;
 * the hiding methods take layers away again. LastLayer holds the name that ShowLayer compares
 * against. The top bars are shared by the layers and are raised just above the one that wants
 * them. After most changes TellWhatIsCovered lets the layers know what lies over them.
 */
#include "widgets/layers/C_LayerManager.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/scene/World.h"
#include "engine/ui/Rectangle.h"
#include "framework/entity/TMK_DebugHelper.h"
#include "services/SoundUI.h"

namespace game {

REGISTER_COMPONENT(C_LayerManager);

// ---- life

void C_LayerManager::OnComponentAwake() {
    Layers = List<Ref<E_TMK_UI_Layer>>::empty();
    // With UseResource the bars are made right away; otherwise CreateLayer makes them along with
    // the first layer.
    if (UseResource) ShowTopBar();
}

void C_LayerManager::SocketLink() {
    SocketO->GetLayer->Register({this, &C_LayerManager::GetLayer});
    SocketO->GetPreLayer->Register({this, &C_LayerManager::GetPreLayer});
    SocketO->GetCurrentLayer->Register({this, &C_LayerManager::GetCurrentLayer});
    SocketO->ShowLayer->Register({this, &C_LayerManager::ShowLayer});
    SocketO->HideLayerT->Register({this, &C_LayerManager::HideLayerT});
    SocketO->HideLayer->Register({this, &C_LayerManager::HideLayer});
    SocketO->HideAllLayer->Register({this, &C_LayerManager::HideAllLayer});
    // This message only looks a bar up by name and returns it; it does not switch it on. The next
    // one, by index, does.
    SocketO->ShowTopBar->Register({this, &C_LayerManager::GetTopBar});
    // ShowTopBar has several overloads, and the spelled-out type picks the one that takes just an
    // index.
    SocketO->ShowTopBarIndex->Register(Action<void(int)>(this, &C_LayerManager::ShowTopBar));
    SocketO->HideTopBar->Register({this, &C_LayerManager::HideTopBar});
    SocketO->SetAsLastSibling->Register({this, &C_LayerManager::SetAsLastSibling});
}

void C_LayerManager::SocketUnlink() {
    SocketO->GetLayer->UnRegister();
    SocketO->GetPreLayer->UnRegister();
    SocketO->GetCurrentLayer->UnRegister();
    SocketO->ShowLayer->UnRegister();
    SocketO->HideLayerT->UnRegister();
    SocketO->HideLayer->UnRegister();
    SocketO->HideAllLayer->UnRegister();
    SocketO->ShowTopBar->UnRegister();
    SocketO->ShowTopBarIndex->UnRegister();
    SocketO->HideTopBar->UnRegister();
    SocketO->SetAsLastSibling->UnRegister();
}

void C_LayerManager::OnComponentCreate() {
    if (!FirstLayer.isEmpty()) ShowLayer(FirstLayer);
}

void C_LayerManager::OnComponentDestroy() {
    SocketO->Dispose();
    templates_ = nullptr;
}

// ---- making layers

Ref<SceneObject> C_LayerManager::Template(const Text& name) {
    // Templates are remembered only with UseResource; otherwise each call loads by path again. One
    // that fails to load is not remembered, so a later call tries once more.
    if (auto* known = templates_.find(name)) return *known;
    auto prefab = resources().load<SceneObject>((Path + "/" + name).view());
    if (prefab) giveSounds(*prefab);
    if (prefab && UseResource) Remember(name, prefab);
    return prefab;
}

// A copy that fills the manager's own rectangle.
Ref<SceneObject> C_LayerManager::Place(const Ref<SceneObject>& prefab) {
    auto instance = instantiate(prefab, object());
    instance->setLocalPosition(Vec3(0));
    instance->setLocalScale(Vec3(1));
    if (auto* rectangle = Rectangle::of(*instance)) rectangle->setSizeDelta({0, 0});
    return instance;
}

Ref<E_TMK_UI_Layer> C_LayerManager::CreateLayer(const Text& name) {
    auto prefab = Template(name);
    // Harmless on later calls, as it returns at once when the bars exist.
    if (!UseResource) ShowTopBar();
    if (!prefab || !prefab->get<E_TMK_UI_Layer>()) {
        Log::error("The layer " + name.str() +
                   (prefab ? " has no entity that is an E_TMK_UI_Layer" : " has no template"));
        return nullptr;
    }
    auto instance = Place(prefab);
    auto layer = instance->get<E_TMK_UI_Layer>();
    if (!layer->Canvas) layer->Canvas = instance->get<Canvas>();
    // The name is read back later: HideLayer and ValidateLayer copy it into LastLayer, and Remove
    // passes it to RenderMode. It must therefore equal the name that was asked for.
    instance->setName(name);
    RenderMode(name, true);
    return layer;
}

Ref<E_TMK_UI_Layer> C_LayerManager::ShowLayer(Text nameLayer) {
    // Guards against opening the same layer twice in a row, for example by a double press. A layer
    // of that name further down the stack is not noticed.
    if (nameLayer == LastLayer) return nullptr;
    if (Layers.size() > MaxLayer) {
        TMK_DebugHelper::LogError("UI Layer is max");
        return nullptr;
    }
    auto layer = CreateLayer(nameLayer);
    if (!layer) return nullptr;
    Layers.add(layer);
    layer->Canvas->setHasOwnOrder(true);
    // Orders go up in steps of two: the first layer gets 2, the second 4. The odd number between
    // them is left for a top bar, so a bar over the first layer sits at 3 and still below the
    // second.
    layer->Canvas->setSortingOrder(2 * Layers.size());
    layer->object()->setActive(true);
    LastLayer = nameLayer;
    // Needs the layer to be in the list already, since GetPreLayer must then mean the one beneath
    // it, and its sorting order to be set, since the bar's order follows from it.
    CheckTopBar(layer);
    TellWhatIsCovered();
    return layer;
}

// Walks from the top down and tells each layer the nearest cover found so far, or null. A popup
// covers nothing, so with screen A, screen B and popup C from bottom to top, C and B are told null
// and A is told B. Once a cover is found it stays the same for all layers below.
void C_LayerManager::TellWhatIsCovered() {
    Ref<E_TMK_UI_Layer> cover;
    for (int i = Layers.size() - 1; i >= 0; --i) {
        auto layer = Layers[i];
        layer->CoveredBy(cover.get());
        if (!cover && !layer->isPopup) cover = layer;
    }
}

// ---- removing layers

void C_LayerManager::Remove(int index) {
    auto layer = Layers[index];
    // Undoes what CreateLayer switched on for this name, and has to read the name before the
    // object is destroyed.
    RenderMode(layer->object()->name(), false);
    destroy(Ref<SceneObject>(layer->object()));
    Layers.removeAt(index);
}

// Closes that many layers from the top, stopping early when none is left. The orders of the rest
// stay valid, since only the end of the stack goes.
void C_LayerManager::HideLayer(int iHide, bool isReload) {
    for (; iHide > 0 && !Layers.isEmpty(); --iHide) {
        // Taken before the removal, while the second from the top is still the layer that will
        // come to light. A bar that it wants stays on, and the others are switched off.
        auto below = GetPreLayer();
        for (int i = 0; topBars_ && i < topBars_.size(); ++i)
            if (topBars_[i] && !WantsTopBar(below, i)) topBars_[i]->object()->setActive(false);
        if (!below) below = Layers[0];  // the last one leaves its name behind
        LastLayer = below->object()->name();
        Remove(Layers.size() - 1);
        TellWhatIsCovered();
        ReleaseMemory();
    }
}

void C_LayerManager::HideLayerT(Ref<E_TMK_UI_Layer> T, bool isReload) {
    if (Layers.isEmpty()) return;
    // Looks for the type of T and not for T itself, so of several layers of one type the lowest
    // goes. It may lie in the middle of the stack, which is why ValidateLayer numbers the rest
    // anew.
    if (int i = Layers.indexOf(GetLayer(&T->type())); i >= 0) Remove(i);
    ValidateLayer();
    ReleaseMemory();
}

void C_LayerManager::HideAllLayer() {
    for (auto& layer : Layers) {
        LastLayer = layer->object()->name();
        destroy(Ref<SceneObject>(layer->object()));
    }
    // The list is emptied after the loop, because removing entries inside it would disturb the
    // walk.
    Layers.clear();
}

// Brings an open layer to the top by moving it to the end of the list; ValidateLayer then turns
// the new places into sorting orders. A layer that is not in the list is ignored.
void C_LayerManager::SetAsLastSibling(Ref<E_TMK_UI_Layer> obj) {
    if (!Layers || !Layers.remove(obj)) return;
    Layers.add(obj);
    ValidateLayer();
}

void C_LayerManager::ValidateLayer() {
    if (Layers.isEmpty()) {
        // With an empty name ShowLayer accepts whichever layer comes next, including the one just
        // closed.
        LastLayer = "";
        return;
    }
    for (int i = 0; i < Layers.size(); ++i) {
        // Gives the same numbers as ShowLayer, which counts after adding: index 0 gets 2, index 1
        // gets 4.
        int order = 2 * (i + 1);
        Layers[i]->Canvas->setSortingOrder(order);
        // The loop climbs, so bar 0 ends up over the highest layer that shows a bar. If the first
        // two of three layers do, it goes to 3 and then to 5, below the third layer at 6.
        // CheckTopBar afterwards settles what the top layer wants.
        if (Layers[i]->ShowTopBar) ShowTopBar(0, order);
    }
    auto top = Layers.last();
    CheckTopBar(top);
    LastLayer = top->object()->name();
    // Comes after CheckTopBar, which might have raised a bar for this very layer.
    if (LastLayer == "E_LLoadingMap") HideTopBar();
    TellWhatIsCovered();
}

// ---- finding layers

Ref<E_TMK_UI_Layer> C_LayerManager::GetLayer(const ComponentClass* item) {
    // The type must match exactly: a layer of a derived class is not found by its base. The search
    // starts at the bottom of the stack.
    for (auto& layer : Layers)
        if (layer && &layer->type() == item) return layer;
    return nullptr;
}
Ref<E_TMK_UI_Layer> C_LayerManager::GetPreLayer() {
    return Layers.size() > 1 ? Layers[Layers.size() - 2] : nullptr;
}
Ref<E_TMK_UI_Layer> C_LayerManager::GetCurrentLayer() { return Layers.isEmpty() ? nullptr : Layers.last(); }

// ---- top bars

void C_LayerManager::ShowTopBar() {
    if (topBars_ || !TopBars || TopBars.isEmpty()) return;
    topBars_ = List<Ref<E_TMK_UI_TopBar>>::empty();
    for (auto& name : TopBars) {
        auto prefab = Template(name);
        auto bar = prefab ? Place(prefab)->get<E_TMK_UI_TopBar>() : nullptr;
        if (bar && !bar->Canvas) bar->Canvas = bar->object()->get<Canvas>();
        // A bar that could not be made is added as null, so that positions here still agree with
        // TopBars and with each layer's IndexTopBar. That is why the loops over the bars test for
        // null.
        topBars_.add(bar);
    }
}

bool C_LayerManager::WantsTopBar(const Ref<E_TMK_UI_Layer>& layer, int index) {
    return layer && layer->ShowTopBar && layer->IndexTopBar == index;
}

void C_LayerManager::Raise(const Ref<E_TMK_UI_TopBar>& bar, int sortingOrder) {
    bar->object()->setActive(true);
    bar->object()->setLocalPosition(Vec3(0));
    bar->Canvas->setHasOwnOrder(true);
    bar->Canvas->setSortingOrder(sortingOrder + 1);
}

// A layer that wants no bar, or one that does not exist, changes nothing: a bar raised for the
// layer below stays on beneath it. Otherwise the wanted bar is raised, and the others go off
// unless the layer below uses them.
void C_LayerManager::CheckTopBar(const Ref<E_TMK_UI_Layer>& layer) {
    int wanted = layer->IndexTopBar;
    if (!topBars_ || !layer->ShowTopBar || wanted < 0 || wanted >= topBars_.size() || !topBars_[wanted])
        return;
    for (int i = 0; i < topBars_.size(); ++i) {
        if (i == wanted)
            Raise(topBars_[i], layer->Canvas->sortingOrder());
        else if (topBars_[i] && !WantsTopBar(GetPreLayer(), i))
            topBars_[i]->object()->setActive(false);
    }
}

// Needs an open layer, whose sorting order the bar takes over. The bars are hidden first, so an
// index out of range leaves none on show.
void C_LayerManager::ShowTopBar(int index) {
    HideTopBar();
    ShowTopBar(index, GetCurrentLayer()->Canvas->sortingOrder());
}
void C_LayerManager::ShowTopBar(int index, int sortingOrder) {
    if (topBars_ && index >= 0 && index < topBars_.size() && topBars_[index])
        Raise(topBars_[index], sortingOrder);
}
void C_LayerManager::HideTopBar() {
    if (!topBars_) return;
    for (auto& bar : topBars_)
        if (bar) bar->object()->setActive(false);
}
Ref<E_TMK_UI_TopBar> C_LayerManager::GetTopBar(Text nameLayer) {
    if (!topBars_) return nullptr;
    for (auto& bar : topBars_)
        if (bar && bar->object()->name() == nameLayer) return bar;
    return nullptr;
}

// ---- around them

// The chest popup shows its models above everything else.
void C_LayerManager::RenderMode(const Text& layerName, bool show) {
    if (canvas && layerName == "E_LPopupChest")
        canvas->setMode(show ? CanvasMode::Overlay : CanvasMode::Camera);
}

// Runs as a routine, so closing a layer does not wait until the sweep is done.
void C_LayerManager::ReleaseMemory() { startRoutine(Unload()); }
Routine C_LayerManager::Unload() { co_await Assets::get().sweep()->done(); }

}
