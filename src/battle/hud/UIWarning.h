/*
 * Declares a component that turns battle messages into a timed banner, with an optional button
 * that reopens the stored boss warning. Warnings and the button meet in ShowBanner, while closing
 * by hand goes through OnHideWarning, which starts the quiet time.
 */
#pragma once
#include "battle/gauges/Widgets.h"
#include "framework/messaging/Links.h"

namespace game {

struct EnemyStats;

// A banner that shows a warning for five seconds. Closed by hand, it keeps quiet for as long.
class UIWarning : public Component {
    COMPONENT(UIWarning, Component);
    OPTIONAL_FIELD(ToggleBossWarningObj, Ref<SceneObject>);
    OPTIONAL_FIELD(ToggleBossWarningBtn, Ref<Button>);
    FIELD(uiWarningObj, Ref<SceneObject>);
    FIELD(warningText, Ref<Label>);

public:
    MESSAGE_FIELD(SocketO_ShowBossWarning, TED_CallMessage<bool>);  // the toggle
    MESSAGE_FIELD(SocketO_BossWarning, TED_CallMessage<Text>);      // what it then shows
    MESSAGE_FIELD(SocketO_Warning, TED_CallMessage<Text>);
    MESSAGE_FIELD(SocketO_HideWarning, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_MissionResult, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_LocalSpawn, TED_CallMessage<Ref<SceneObject>>);

    void Warning(Text text);
    void ToggleBossWarningBtnClicked();

    void onCreated() override;
    void onActivated() override;
    void onDeactivated() override;

private:
    // With forced set, the text shows even during the quiet time.
    Routine ShowBanner(Text text, bool forced);
    Routine ShowWarningAsync();
    void OnHideWarning();
    void OnShowBossWarning(bool shown);
    void OnBossDie(Ref<EnemyStats> boss);

    Links links_;
    // World time of the last close; ShowBanner measures the quiet time from it.
    float timeHideWarning_ = 0;
    Text bossWarningCache_;
};

}
