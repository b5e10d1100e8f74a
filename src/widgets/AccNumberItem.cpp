/*
 * Fills a column of account buttons and reports which one is pressed. ShowAll pairs rows with
 * accounts by index, has ShowUserInfo write each row that has an account, and binds its button
 * anew. WhyRefused stands apart: it turns a return code into the words of a popup.
 */
#include "widgets/AccNumberItem.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "engine/ui/Ui.h"
#include "state/Config.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(AccNumberItem);

// Empty when no id is set, which ShowUserInfo takes to mean that the account is unlinked.
static Text networksOf(const UserInfo& user) {
    Text networks = "";
    if (!user.FacebookID.isEmpty()) networks = networks + " Facebook, ";
    if (!user.GoogleID.isEmpty()) networks = networks + " Google";
    if (!user.GameCenterID.isEmpty()) networks = networks + " GameCenter";
    return networks;
}

void AccNumberItem::ShowUserInfo(const UserInfo& user) {
    nameTxt->setText(user.Name);
    levelTxt->setText(ToText(user.Level));
    Text networks = networksOf(user);
    socialLabelTxt->setText(networks.isEmpty() ? UITextContent::ui_social_unlinked()
                                               : UITextContent::ui_social_conntected() + networks);
    auto assets = AssetsManager::Instance();
    // The texts are set by now, so without the manager only the pictures stay as they were.
    if (!assets) return;
    avatarImg->setPicture(assets->GetSpriteAvatarById(user.AvatarId));
    // A BorderId of 0 means no border. The picture is cleared then, as the row may have shown
    // another account before.
    borderImg->setPicture(user.BorderId ? assets->GetSpriteAvatarById(user.BorderId) : nullptr);
    regionImg->setPicture(assets->GetSpriteFlagByName(user.Region));
}

void AccNumberItem::ShowAll(const List<Ref<AccNumberItem>>& rows, const List<Ref<UserInfo>>& accounts,
                            Action<void(Text)> select) {
    for (int i = 0; i < rows.size(); ++i) {
        auto& row = *rows[i];
        row.object()->setActive(i < accounts.size());
        // With 5 rows and 3 accounts, rows 3 and 4 are hidden and must not reach accounts[i].
        if (i >= accounts.size()) continue;
        row.ShowUserInfo(*accounts[i]);
        auto button = row.object()->get<Button>();
        // Rows are filled repeatedly; without this, one press would also report the ids of earlier
        // fillings.
        button->onClick.removeAll();
        button->onClick.add([select, id = accounts[i]->AccountID] {
            takeRepeats();  // it stays until the server has answered
            select(id);
        });
    }
}

Text AccNumberItem::WhyRefused(ReturnCode code) {
    if (code == ReturnCode::AccountRestricted) return PopupContent::AccountIsBanned();
    if (code == ReturnCode::AccountIsInvalid)
        return Format(PopupContent::AccountDamaged(), Config::SupportMail);
    return nullptr;
}

}
