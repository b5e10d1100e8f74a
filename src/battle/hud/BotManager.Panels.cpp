// What the units of a battle show on the HUD, and what they hear from it.
#include "battle/session/BotManager.h"
#include "battle/hud/HitFeedback.h"
#include "battle/hud/UIBossWarning.h"
#include "battle/hud/UIControl.h"
#include "battle/hud/UIDamageEffect.h"
#include "battle/hud/UIManager.h"
#include "battle/hud/UITarget.h"
#include "battle/hud/UITutorial.h"
#include "battle/hud/UIWarning.h"
#include "config/model/Skills.h"
#include "framework/messaging/Join.h"

namespace game {

// Ties this manager's messages to the HUD found below the root object, and returns with nothing
// joined when there is none. Panels tested with an if may be missing; UITarget and UIControl are
// used untested, so a HUD must have them.
void BotManager::OnAddListener() {
    auto hud = object()->root()->getBelow<UIManager>(true);
    if (!hud) return;
    hud->SocketO_EndGame->AddListener({this, &BotManager::OnEndGame});

    UITarget& marks = *hud->UITarget;
    Join(SocketO_BotTakePoison, marks.SocketO_RemoteTakePoison);
    Join(SocketO_BotTakeSkill, marks.SocketO_RemoteTakeSkill);
    Join(SocketO_BotActionWarning, marks.SocketO_BotActionWaring);
    Join(SocketO_BotSpawn, marks.SocketO_RemoteSpawn);
    Join(SocketO_AirDropSpawn, marks.SocketO_AirDropSpawn);
    Join(SocketO_BossSpawn, marks.SocketO_BossSpawn);
    // The spawn of a boss goes two ways: to the marks above and, where the HUD has it, to the boss
    // warning.
    if (hud->UIBossWarning) Join(SocketO_BossSpawn, hud->UIBossWarning->SocketO_BossSpawn);
    if (hud->UIHPDrop) Join(SocketO_DamageRender, hud->UIHPDrop->SocketO_DamageRender);
    if (hud->UIWarning) {
        Join(SocketO_ShowBossWarning, hud->UIWarning->SocketO_ShowBossWarning);
        Join(SocketO_BossWarning, hud->UIWarning->SocketO_BossWarning);
    }
    if (hud->UITutorial) Join(SocketO_BotReSpawn, hud->UITutorial->SocketO_BotReSpawn);

    // Here the panel speaks and the units listen. The two SocketI_Get joins below turn round
    // again: the units ask and the panel answers.
    Join(hud->UIControl->SocketO_Aim, SocketI_Aim);
    Join(hud->UIControl->SocketO_LocalPlayerDeadBool, SocketI_LocalPlayerDead);
    Join(SocketI_GetAim, hud->UIControl->SocketO_GetAim);
    if (hud->UIDamageEffect) Join(SocketI_GetSourceByType, hud->UIDamageEffect->SocketO_GetSourceByType);
}

}
