/*
 * Sends a battle's result through PlayerStats and lets the player repeat it after a failure. The
 * handlers of popups and answers are bound to Attempts and not to its owner; the owner's
 * destructor clears wanted, after which a late answer or click neither opens a popup nor sends.
 * Beside this stand the check for the advert at the end of a battle and its loading in advance.
 */
#include "battle/report/ResultUpload.h"
#include "battle/score/PlayerStats.h"
#include "battle/session/GameClient.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Adverts.h"
#include "config/model/Features.h"
#include "config/model/api/Battle.h"
#include "engine/device/Phone.h"
#include "services/AdmobManager.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Adverts.h"
#include "state/queries/Connection.h"
#include "state/queries/Features.h"
#include "text/BattleTexts.h"

namespace game {

class ResultUpload::Attempts : public Object {
public:
    bool wanted = true;

    void Send() {
        if (!wanted || waiting_) return;
        if (ConfigDataHelper::NoInternet()) return OfferRetry();
        if (!Config::PlayerStats) Config::PlayerStats = make<PlayerStats>();
        // Comes before PlayerDead, whose report asks InfoExtensions for the shooter.
        if (player().PvEWin || player().PvPWin) InfoExtensions::LocalWin();
        waiting_ = true;
        Config::PlayerStats->PlayerDead({this, &Attempts::OnAccepted}, {this, &Attempts::OnFailed});
    }

private:
    void OnAccepted(Ref<BattleResultResponseData>) { waiting_ = false; }

    void OnFailed() {
        waiting_ = false;
        if (!wanted) return;
        // From 3, the first two failures leave 2 and 1 and offer a retry; the third reaches 0.
        left_ = std::max(left_ - 1, 0);
        if (left_ > 0) return OfferRetry();
        Tell(InGameContent::CantReconnect(), &quitProgram);
    }

    void OfferRetry() { Tell(InGameContent::Reconnect(), {this, &Attempts::Send}); }

    static void Tell(Text trouble, Action<void()> then) {
        if (auto client = GameClient::Instance()) client->ShowPopupOkWithAction->Publish(trouble, then);
    }

    int left_ = 3;
    bool waiting_ = false;  // for an answer: asking again meanwhile must not count its failure twice
};

ResultUpload::ResultUpload() : attempts_(make<Attempts>()) {}

ResultUpload::~ResultUpload() { attempts_->wanted = false; }

void ResultUpload::Send() { attempts_->Send(); }

// Both configurations must be there. A purchase, or a FreeEndGameAdRemain of 1 or more, holds the
// advert back however long the player has played.
bool IsEndGameAdvertDue() {
    auto adverts = ConfigDataHelper::GetAdMobConfig();
    auto features = ConfigDataHelper::GetFeatureConfig();
    return adverts && features && adverts->UseAdEndGame && !player().HavePurchase &&
           player().TimePlayed >= features->TimeShowAdEndGame && player().FreeEndGameAdRemain < 1;
}

void LoadEndGameAdvert() {
    auto adverts = AdmobManager::Instance();
    if (IsEndGameAdvertDue() && adverts && !adverts->InterstitialIsLoaded()) adverts->RequestInterstitial();
}

}
