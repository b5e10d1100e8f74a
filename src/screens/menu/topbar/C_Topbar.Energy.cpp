/*
 * Shows how much energy the player has and counts down to the next point. GetEnergy drops the
 * answer to its own request; the display follows OnEnergyChanged, which moves the work to the main
 * thread. There ShowEnergy goes first, because it caps the amount in the shared answer that
 * ShowEnergyCountDown then reads and hands on to the notifications.
 */
#include "screens/menu/topbar/C_Topbar.h"
#include "config/model/Features.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "services/NotificationManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Features.h"
#include "state/queries/Gifts.h"
#include "state/queries/Times.h"
#include "text/Format.h"

// The energy that battles cost, and when the next point comes back.
namespace game {

bool C_Topbar::UsesEnergy() {
    auto features = ConfigDataHelper::GetFeatureConfig();
    return features && features->E_LPopupEnergy;
}

// The bar shows it when the account cache tells of it, whoever asked.
void C_Topbar::GetEnergy(bool force) {
    startFuture([request = SocketI->GetEnergy, force] { return ask(request, force); });
}

void C_Topbar::OnEnergyChanged(Ref<GetEnergyResponseData> energy) {
    TimeManager::ExecuteOnMainThread([self = Ref(this), energy] {
        // mostEnergy reads the energy config without a test of its own, so this line keeps both
        // calls below from running without one.
        if (!self || !energy || !ConfigDataHelper::GetEnergyConfig()) return;
        self->ShowEnergy(energy);
        self->ShowEnergyCountDown(energy);
    });
}

static int mostEnergy() { return ConfigDataHelper::GetEnergyConfig()->Max + player().MoreEnery; }

void C_Topbar::ShowEnergy(const Ref<GetEnergyResponseData>& energy) {
    myEnergy->setActive(UsesEnergy());
    int most = mostEnergy();
    bool isUnlimited = player().IsUnlimitEnery;
    // The cap is written into the answer itself: 12 points with a maximum of 10 become 10 for
    // later readers too. Unlimited energy leaves the amount alone and shows a full 10/10.
    if (!isUnlimited) energy->Amount = std::min(energy->Amount, most);
    int have = isUnlimited ? most : energy->Amount;
    energyHave->setText(Format("{0}<size=20>/{1}</size>", have, most));
    for (int i = 0; ListVach && i < ListVach.size(); ++i) {
        Color color = ListVach[i]->color();
        color.a = i < have ? 1 : 0.5f;
        ListVach[i]->setColor(color);
    }
}

void C_Topbar::ShowEnergyCountDown(const Ref<GetEnergyResponseData>& energy) {
    if (player().IsUnlimitEnery) return;
    if (auto notifications = NotificationManager::Instance()) notifications->ShowEnergyCountDown(energy);
    // The old routine has to stop first, or two of them would write to the same label.
    stopRoutine(countDownEnergy);
    energyCountDown->setText("00:00");
    if (energy->Amount < mostEnergy() && isRunning()) {  // a bar that is down asks anew when it comes back
        DateTime next = energy->LastTimeGetEnergy.addSeconds(ConfigDataHelper::GetEnergyConfig()->Time);
        countDownEnergy = startRoutine(
            ConfigDataHelper::CountDownEnergy(next, energyCountDown, {this, &C_Topbar::GetEnergyAgain}));
    }
    ConfigDataHelper::OnCountDownChange(energyCountDown->text());
}

}
