/*
 * Compares the running version code with the one in the config data when the component is created,
 * shows the update panel if the running one is lower, and lets the button open the store page.
 */
#include "account/C_VersionHelper.h"
#include "config/model/GameConfig.h"
#include "config/model/Versions.h"
#include "engine/device/Phone.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(C_VersionHelper);

static Ref<VersionData> newest() {
    return ConfigDataHelper::data ? ConfigDataHelper::data->VersionData : nullptr;
}

// Missing version data counts as new enough. A false result therefore means that newest() exists,
// which OnComponentCreate relies on below.
bool C_VersionHelper::CheckGameVersionCode() { return !newest() || Config::VCode >= newest()->AndroidCode; }

void C_VersionHelper::OnComponentCreate() {
    openStoreBtn->onClick.add({this, &C_VersionHelper::OpenStoreClicked});
    if (CheckGameVersionCode()) return;
    versionTxt->setText(Format(UITextContent::VersionUpdate(), newest()->Android));
    updatePnl->setActive(true);
}

void C_VersionHelper::OnComponentDestroy() {
    openStoreBtn->onClick.remove({this, &C_VersionHelper::OpenStoreClicked});
}

void C_VersionHelper::OpenStoreClicked() { phone().open(Config::AndroidUrl); }

}
