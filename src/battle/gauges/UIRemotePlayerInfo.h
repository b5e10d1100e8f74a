#pragma once
#include "engine/ui/Arrangement.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/Camera.h"
#include "framework/messaging/Messages.h"

namespace game {

// The tag over a unit's head: health, name and stars. A friend's always shows, at one size on the screen.
// The template is "UnitTag".
class UIRemotePlayerInfo : public Component {
    COMPONENT(UIRemotePlayerInfo, Component);
    FIELD(playerName, Ref<Label>);
    FIELD(playerAvatar, Ref<Image>);  // while a friend is down
    FIELD(playerHeathBackground, Ref<Image>);
    FIELD(playerHeath, Ref<Image>);
    FIELD(attackWarningImg, Ref<Image>);
    FIELD(infoGroup, Ref<SceneObject>);
    OPTIONAL_FIELD(gridLayoutGroup, Ref<Arrangement>);  // of the stars
    OPTIONAL_FIELD(starObjs, List<Ref<SceneObject>>);
    FIELD_WITH(m_ZoomScaleFactor, 0.4f, float);
    FIELD_WITH(m_NormalScaleFactor, 0.25f, float);
    FIELD_WITH(m_MinScaleFactor, 0.006f, float);
    FIELD_WITH(m_MaxScaleFactor, 1, float);
    FIELD_WITH(m_ScaleFactor, 0.3f, float);
    FIELD_WITH(isHideThis, true, bool);  // an enemy's is switched off when aiming ends
    FIELD(isDelayUpdateHealth, bool);    // the bar waits for the bullet camera before it empties
    FIELD_WITH(maxHealth, 100, float);
    FIELD(xMin, float);  // of the bar's width
    FIELD_WITH(xMax, 1, float);

    MESSAGE_FIELD(SocketO_DefaultHealth, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_HealthChange, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_Aim, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_Warning, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_LocalPlayerDead, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_RemotePlayerDead, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_RemotePlayerDBNO, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketI_PlayerName, TED_ValueMessage<Text>);
    MESSAGE_FIELD(SocketI_PlayerStar, TED_ValueMessage<float>);
    MESSAGE_FIELD(SocketI_HealthValue, TED_ValueMessage<int>);
    MESSAGE_FIELD(SocketI_UserId, TED_ValueMessage<Text>);

public:
    void HandleBotFriend(bool isFriend);
    void SetEnable(bool on);
    void DefaultHealth(int health);
    void UpdateHealth(int health);
    void Aim(bool on);
    void Warning(bool on);
    void LocalPLayerDead(bool isDead);
    void RemotePLayerDead(bool isDead);
    void RemotePlayerDBNO(bool isDown);

    void onCreated() override;
    void onFirstFrame() override { Init(); }
    void onFrame() override;
    void onLateFrame() override;
    void onDestroyed() override;

private:
    void Init();
    Routine ShowStars();
    Routine DelayUpdateHealth(float share);
    void SetBar(float share);
    void Reveal(bool shown);
    void ChooseScale(bool aiming);
    void SetScale(float scale);

    bool aimClick_ = false, isWarning_ = false, isFriend_ = false;
    float height_ = 1;  // of the screen, in pixels
    Ref<Camera> camera_;
};

}
