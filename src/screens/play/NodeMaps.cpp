/*
 * Keeps one node of a map selected while its panel is open. A click arrives in OnShowInfo and goes
 * on to the shared Select, which moves the marker and publishes the mission. A drag of the map, or
 * a click on the same node, ends in OnBeginDrag, which closes the panel. All of it turns on
 * currentIndex, where -1 stands for no selection.
 */
#include "screens/play/NodeMaps.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "framework/messaging/Join.h"
#include "framework/widgets/MyScrollRect.h"
#include "services/SoundManager.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(NodeMap);
REGISTER_COMPONENT(C_LCampaign);
REGISTER_COMPONENT(C_LHunting);

void NodeMap::OnComponentAwake() {
    if (myScrollRect) myScrollRect->BeginDrag->AddListener({this, &NodeMap::OnBeginDrag});
}

void NodeMap::OnComponentDestroy() {
    if (myScrollRect) myScrollRect->BeginDrag->RemoveListener({this, &NodeMap::OnBeginDrag});
}

template <class Mission, class Message>
void NodeMap::Select(const Ref<Mission>& mission, int index, bool isUnlock, Message& tell) {
    constexpr float SmallMarker = 0.6f;
    if (!mission || index == currentIndex) return OnBeginDrag();
    currentIndex = index;
    if (marker) {
        marker->setActive(true);
        marker->setParent(NodeItems[index]->object(), SceneObject::Keep::Local);
        // Set after the move to the new parent, because the scale is relative to the node.
        marker->setLocalScale(Vec3(mission->Small ? SmallMarker : 1));
    }
    tell.Publish(mission, isUnlock);
    SoundManager::PlaySound(Clip[0], 1);
}

void NodeMap::OnBeginDrag() {
    // Forgotten even when the panel is already closed, so that the next click on the same node
    // selects it again.
    currentIndex = -1;
    // Otherwise each drag would play the closing sound.
    if (!rightPanel->isSelfActive()) return;
    if (marker) marker->setActive(false);
    rightPanel->setActive(false);
    SoundManager::PlaySound(Clip[1], 1);
}

// ---- the campaign

void C_LCampaign::SocketLink() {
    SocketO->ShowInfo->Register({this, &C_LCampaign::OnShowInfo});
    // A selection made elsewhere only clears the index: the panel stays open, and a click on the
    // old node counts as a new one.
    SocketO->SelectDunecrest->Register([this](Ref<ModeDunecrestConfig>, bool) { currentIndex = -1; });
}

void C_LCampaign::SocketUnlink() { UnRegisterAll(SocketO->ShowInfo, SocketO->SelectDunecrest); }

void C_LCampaign::OnComponentDestroy() {
    // The base must still run, as it takes the drag listener off.
    NodeMap::OnComponentDestroy();
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_LCampaign::OnShowInfo(Ref<CampaignConfig> mission, int index, bool isUnlock) {
    Select(mission, index, isUnlock, *SocketO->SelectCampaign);
}

// ---- the hunt

void C_LHunting::SocketLink() {
    SocketO->SelectCampaign->Register([this](Ref<CampaignConfig>, bool) { currentIndex = -1; });
}

void C_LHunting::SocketUnlink() { SocketO->SelectCampaign->UnRegister(); }

void C_LHunting::OnShowInfo(Ref<ModeHuntingConfig> mission, int index, bool isUnlock) {
    Select(mission, index, isUnlock, *SocketO->SelectHunting);
}

// Counts the rounds of the first level only. No value means that the rounds are unknown, which
// differs from 0.
std::optional<int> C_LHunting::GetMaxProcess(const Ref<ModeHuntingConfig>& mission) {
    auto levels = mission && mission->FightConfig ? mission->FightConfig->FightLevels : nullptr;
    auto rounds = levels && levels[0] ? levels[0]->FightRounds : nullptr;
    return rounds ? std::optional(rounds.size()) : std::nullopt;
}

}
