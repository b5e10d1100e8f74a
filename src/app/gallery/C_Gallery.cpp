/*
 * Runs a stack of gallery screens on top of the layer manager, with a top bar that shows the
 * current one's title. Each screen that opens is listened to, so it can open further screens,
 * close itself or show the loading overlay. `open_` counts the screens and decides whether there
 * is a way back.
 */
#include "app/gallery/C_Gallery.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "framework/messaging/Connections.h"
#include "widgets/layers/C_LLoading.h"
#include "widgets/layers/C_LayerManager.h"
#include "wiring/entities/LayerEntities.h"

namespace game {

REGISTER_COMPONENT(C_Gallery);
REGISTER_COMPONENT(E_Gallery);

static const Connections inside_("E_Gallery", R"(
    C_Gallery.SocketI -> C_LayerManager.SocketO: GetLayer GetPreLayer GetCurrentLayer ShowLayer HideLayer HideLayerT
    C_Gallery.SocketI -> C_LayerManager.SocketO: ShowTopbar>ShowTopBar
)");
const Connections* E_Gallery::inside() const { return &inside_; }

void C_Gallery::OnComponentCreate() {
    Listen(TopBar()->SocketO);
    Open("E_GalleryWidgets");
}

// The back key closes nothing while an input field claims it, or when only the first screen is
// left.
void C_Gallery::OnComponentUpdate() {
    if (Input::get().backWentDown() && !InputField::takesBackKey() && open_ > 1) Close();
}

void C_Gallery::Listen(const Ref<SocketO_GalleryScreen>& screen) {
    screen->Open->AddListener({this, &C_Gallery::Open});
    screen->HideThis->AddListener({this, &C_Gallery::Close});
    screen->Earn->AddListener({TopBar(), &C_GalleryTopBar::Earn});
    screen->ShowLoading->AddListener({this, &C_Gallery::ShowLoading});
    screen->HideLoading->AddListener({this, &C_Gallery::HideLoading});
}

void C_Gallery::Open(Text name) {
    auto layer = SocketI->ShowLayer->Call(name).as<E_GalleryScreen>();
    // Without a gallery screen, neither the count nor the title may change.
    if (!layer) return;
    ++open_;
    Listen(layer->C_GalleryScreen->SocketO);
    ShowTitle();
}

void C_Gallery::Close() {
    --open_;
    // Goes before ShowTitle, which asks for the layer that is current by then.
    SocketI->HideLayer->Publish(1, false);
    ShowTitle();
}

Ref<C_GalleryTopBar> C_Gallery::TopBar() {
    return SocketI->ShowTopbar->Call("E_GalleryTopBar").as<E_GalleryTopBar>()->C_GalleryTopBar;
}

void C_Gallery::ShowTitle() { TopBar()->Show(SocketI->GetCurrentLayer->Call()->GetLayerName(), open_ > 1); }

// The overlay bypasses Open, so it counts as no screen and leaves title and back key alone.
void C_Gallery::ShowLoading() {
    auto overlay = SocketI->ShowLayer->Call("E_LLoading").as<E_LLoading>();
    if (overlay) overlay->C_LLoading->SocketO->HideThis->AddListener({this, &C_Gallery::HideLoading});
}

void C_Gallery::HideLoading() {
    // Looked up by its class; when no overlay is found, nothing happens.
    if (auto overlay = SocketI->GetLayer->Call(&E_LLoading::componentClass()))
        SocketI->HideLayerT->Publish(overlay, false);
}

}
