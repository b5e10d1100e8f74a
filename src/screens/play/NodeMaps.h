#pragma once
#include "framework/entity/Entity.h"
#include "screens/play/MapNodes.h"
#include "wiring/holders/CampaignHolders.h"

namespace engine {
class SoundClip;
}

// The maps of missions on foot. Those have no battles, so no screen holds these.
namespace game {

class MyScrollRect;

// ---- not used by the game

// A map that scrolls, with nodes from its template, of which one is selected while its panel is open.
class NodeMap : public TMK_UIComponent {
    COMPONENT(NodeMap, TMK_UIComponent);
    FIELD(Clip, List<Ref<SoundClip>>);  // for a selection, and for the panel's closing
    OPTIONAL_FIELD(myScrollRect, Ref<MyScrollRect>);
    FIELD(NodeItems, List<Ref<NodeItem>>);
    OPTIONAL_FIELD(marker, Ref<SceneObject>);
    FIELD(rightPanel, Ref<SceneObject>);

public:
    void OnComponentAwake() override;
    void OnComponentDestroy() override;
    void OnBeginDrag();  // closes the panel

protected:
    // A second click on the selected node closes its panel instead.
    template <class Mission, class Message>
    void Select(const Ref<Mission>& mission, int index, bool isUnlock, Message& tell);

    int currentIndex = -1;
};

class C_LCampaign : public NodeMap {
    COMPONENT(C_LCampaign, NodeMap);
    INPUTS(SocketI_LCampaign);
    OUTPUTS(SocketO_LCampaign);

public:
    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;
    void OnShowInfo(Ref<CampaignConfig> mission, int index, bool isUnlock);
};

class C_LHunting : public NodeMap {
    COMPONENT(C_LHunting, NodeMap);
    INPUTS(SocketI_LHunting);
    OUTPUTS(SocketO_LHunting);

public:
    Map<int, int> Process = Map<int, int>::empty();  // progress, by score

    void SocketLink() override;
    void SocketUnlink() override;
    void OnShowInfo(Ref<ModeHuntingConfig> mission, int index, bool isUnlock);
    int GetProcess(int score) const { return Process.get(score); }
    static std::optional<int> GetMaxProcess(const Ref<ModeHuntingConfig>& mission);  // its rounds
};

}
