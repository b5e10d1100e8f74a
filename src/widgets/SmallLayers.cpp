/*
 * Connects three small components to their messages. Each registers its handlers in SocketLink.
 * The background and the popup hide themselves by publishing HideThis, while the camera component
 * answers a question with its object.
 */
#include "widgets/SmallLayers.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Dunecrest.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_LBgCenter);
REGISTER_COMPONENT(C_LFeature);
REGISTER_COMPONENT(C_ModelCamera);

void C_LBgCenter::SocketLink() { SocketO->LayerCreate->Register({this, &C_LBgCenter::OnLayerCreate}); }
void C_LBgCenter::OnLayerCreate(Ref<E_TMK_UI_Layer> layer) {
    // The layer is recognised by its type name as text, so renaming that class would leave the
    // background standing.
    if (layer && std::string_view(layer->type().name) == "E_LMainMenu") SocketO->HideThis->Publish();
}

void C_LFeature::SocketLink() {
    SocketO->MessageStatus->Register({this, &C_LFeature::OnMessageStatus});
    SocketO->OnBack->Register({this, &C_LFeature::HandleCloseBtnClicked});
}
void C_LFeature::OnComponentCreate() { closeBtn->onClick.add({this, &C_LFeature::HandleCloseBtnClicked}); }

void C_LFeature::OnMessageStatus(int status) {
    // Status 0 puts the name found for the player's score into the text, 1 shows a fixed text, and
    // other values leave the label unchanged.
    if (status == 0)
        contentTxt->setText(Format(PopupContent::worldmap_noti_unlock_newmap(),
                                   ConfigDataHelper::GetDunecrestNameByScore(player().DunecrestScore)));
    if (status == 1) contentTxt->setText(PopupContent::worldmap_noti_unlock_Special());
}
void C_LFeature::HandleCloseBtnClicked() {
    // Reset before HideThis, so whoever reacts to that message already finds -1. The back message
    // takes this same path.
    player().ShowFeatureId = -1;
    SocketO->HideThis->Publish();
}

void C_ModelCamera::SocketLink() {
    SocketO->GetCenterCharacter->Register({this, &C_ModelCamera::GetCenterCharacter});
}

}
