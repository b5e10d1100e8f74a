/*
 * Runs two start-up screens that reach the rest of the program through their sockets. On the
 * server screen, creation fills the dropdown and makes a first pick, each pick stores that entry's
 * address, and the button publishes it. On the soldier screen, a press casts a ray from the camera
 * and starts a routine that swaps the soldier it hits with the central one, while the button
 * passes on the central one's name.
 */
#include "screens/startup/Choices.h"
#include "config/model/Connection.h"
#include "config/model/api/Envelope.h"
#include "config/rules/Find.h"
#include "engine/input/PointerEvent.h"
#include "engine/physics/Physics.h"
#include "state/Config.h"
#include "state/queries/Connection.h"
#include "text/Casing.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(C_SelectServer);
REGISTER_COMPONENT(C_SelectCharacter);

// ---- the server

void C_SelectServer::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_SelectServer::ShowServer(const Text& best) {
    SelectButton->onClick.add({this, &C_SelectServer::SelectServer});
    auto names = List<Text>::empty();
    int chosen = 0;
    if (auto connection = ConfigDataHelper::GetAPIConnectionConfig())
        for (auto& server : orEmpty(connection->ListServer)) {
            // Case is ignored, so "us" matches "US". The index is read before the name is added;
            // without a match, entry 0 stays chosen.
            if (toLower(server->Name) == toLower(best)) chosen = names.size();
            names.add(server->Name);
            serverList.set(server->Name, server->Url);
        }
    if (names.isEmpty()) return;
    listServerDrp->setOptions(names);
    // Set silently and before the listener is added, so that the direct call below is what handles
    // this first pick.
    listServerDrp->setValueSilently(chosen);
    listServerDrp->onChange.add({this, &C_SelectServer::SelectAServer});
    SelectAServer(chosen);
}

void C_SelectServer::SelectAServer(int index) {
    Text name = listServerDrp->options()[index];
    selectedServerUrl = serverList.get(name);
    Config::SetServerSelected(name);
}

void C_SelectServer::SelectServer() {
    if (!selectedServerUrl.isEmpty()) {
        SocketO->SwitchServer->Publish(selectedServerUrl);
        SocketO->SaveServer->Publish(selectedServerUrl);
    }
    SocketO->RequestShow_AutoLogin->Publish();
    SocketO->RequestHide_SelectServer->Publish();
}

// ---- the soldier

void C_SelectCharacter::OnComponentCreate() {
    Version->setText(UITextContent::Version() + " " + SocketI->GetGameVersion->Call());
    SelectCharacterButton->onClick.add({this, &C_SelectCharacter::SelectCharacter});
    ChangeLayer();
}

void C_SelectCharacter::ChangeLayer() {
    SocketO->RequestShow_CreateNameRegion->Publish();
    SocketO->RequestHide_SelectCharacter->Publish();
}

void C_SelectCharacter::SelectCharacter() {
    if (centerCharacter) SocketI->UpdateCharacterType->Call(centerCharacter->name());
    ChangeLayer();
}

void C_SelectCharacter::onPointerPress(const PointerEvent& event) {
    if (!ModelCamera || !centerCharacter || isTranslating) return;
    auto hit = physics::ray(ModelCamera->rayThrough(event.position), INFINITY);
    if (hit && hit.object()->position() != centerCharacter->position())
        startRoutine(TranslateCharacter(centerCharacter, Ref<SceneObject>(hit.object())));
}

Routine C_SelectCharacter::TranslateCharacter(Ref<SceneObject> current, Ref<SceneObject> selected) {
    isTranslating = true;
    Vec3 centre = current->position(), side = selected->position();
    Quat centreTurn = current->rotation(), sideTurn = selected->rotation();
    for (int step = 1; step <= 10; ++step) {
        // Each step covers a share of the distance still left: 1/10, then 2/10 of the remaining
        // 0.9, which leaves 0.72. Step 10 has the share 1 and lands exactly on the target.
        selected->setPosition(glm::mix(selected->position(), centre, float(step) / 10));
        current->setPosition(glm::mix(current->position(), side, float(step) / 10));
        co_await seconds(TranslateDelay);
    }
    selected->setRotation(centreTurn);
    current->setRotation(sideTurn);
    isTranslating = false;
    // Changed last, so until the swap ends the button still names the soldier who is leaving the
    // centre.
    centerCharacter = selected;
}

}
