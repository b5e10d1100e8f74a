#pragma once
#include "config/model/Enumerations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game.h"

namespace game {

struct UserInfo;

// One of the accounts that this device has played, on a button.
class AccNumberItem : public Component {
    COMPONENT(AccNumberItem, Component);
    FIELD(nameTxt, Ref<Label>);
    FIELD(levelTxt, Ref<Label>);
    FIELD(socialLabelTxt, Ref<Label>);  // the networks that it is linked with
    FIELD(avatarImg, Ref<Image>);
    FIELD(borderImg, Ref<Image>);
    FIELD(regionImg, Ref<Image>);

public:
    void ShowUserInfo(const UserInfo& user);

    // As many accounts as there are rows; `select` hears the id of the one that is pressed.
    static void ShowAll(const List<Ref<AccNumberItem>>& rows, const List<Ref<UserInfo>>& accounts,
                        Action<void(Text)> select);
    // What the player hears when he has chosen one that nobody can play; else null.
    static Text WhyRefused(ReturnCode code);
};

}
