/*
 * Declares the boss warning, which follows one boss at a time through the stored boss_.
 */
#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

class BotNetwork;
class HPSliderController;

// Warns of a boss, then shows its health until it is dead.
class UIBossWarning : public Component {
    COMPONENT(UIBossWarning, Component);
    FIELD(BossWarningIconObj, Ref<SceneObject>);
    FIELD(BossHealthBarObj, Ref<SceneObject>);
    // Qualified with the namespace, because inside the class the field hides the type of the same
    // name.
    FIELD(HPSliderController, Ref<game::HPSliderController>);
    FIELD(BossIconImg, Ref<Image>);
    FIELD(BossNameTxt, Ref<Label>);

public:
    MESSAGE_FIELD(SocketO_BossSpawn, TED_CallMessage<Ref<SceneObject>>);

    void onCreated() override;

private:
    void OnBossSpawn(Ref<SceneObject> unit);
    Routine Announce();
    void ShowBar(bool shown);
    void OnHealthChanged(int health);

    Ref<BotNetwork> boss_;
    // Health shortly after the spawn, which counts as a full bar.
    float maxHealth_ = 100;
};

}
