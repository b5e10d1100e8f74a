/*
 * Shows one fragment by index and gives the aim assist the matching list. On death it hides them
 * all, with one explosion for each in the list, and puts Step2 in their place.
 */
#include "battle/enemies/squads/FragmentShield.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"

namespace game {

REGISTER_COMPONENT(FragmentShieldScript);

void FragmentShieldScript::onActivated() {
    Base::onActivated();
    Listen(botNet->IsDead, {this, &Self::OnBotDead});
}

void FragmentShieldScript::ShowFragmentShield(int inputType) {
    botNet->fireAssistCheckPos = inputType == 0   ? listFireAissistPosion0
                                 : inputType == 1 ? listFireAissistPosion1
                                                  : listFireAissistPosion2;
    for (int i = 0; i < listFragment.size(); ++i) Show(listFragment[i], i == inputType);
}

void FragmentShieldScript::OnBotDead(bool isDead) {
    if (!isDead) return;
    Vec3 place = object()->position(), ground;
    for (auto& fragment : listFragment) {
        TUtilities::SpawnHarmlessExplosion(explosionSource, place);
        Hide(fragment);
    }
    // If no spot on the navigation mesh is found near by, the unit's own position serves.
    Step2->setPosition(TUtilities::FindPosOnNav(place, 5, ground) ? ground : place);
    Step2->setRotation(NoRotation);
    Show(Step2);
}

}
