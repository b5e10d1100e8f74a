#pragma once
#include "account/C_DataManager.h"
#include "config/model/Store.h"
#include "state/ConfigDataHelper.h"
#include "tests/support/server/GameSession.h"

// A game whose account cache and API client are joined as in the program, with a fresh account.
class AccountSession : public GameSession {
protected:
    AccountSession();
    ~AccountSession();

    // A request of the server's JSON form: of<BuyArmorRequestData>(R"({"ArmorID":1})")
    template <class T> static core::Ref<T> of(const char* json) { return codec::fromJson<T>(json); }
    // The popup that shows a reward puts it into the account.
    void take(const core::List<core::Ref<game::RewardItem>>& rewards, const core::List<int>& quantities);
    // The game's copy of the account is what the server holds.
    void expectAgreement();
    bool agrees() { return mine() == theirs(); }

    game::AccountInfo& info() { return *game::C_DataManager::GetAccountData()->AccountInfo; }

    // Offers begin on the second day.
    void passFirstDay();

    // Forgets what was answered, as a new start of the program does.
    void reload();
    // Fetches all of it anew, as the open menu does in the background.
    void renew();

    static std::string mine();
    std::string theirs();

    core::Ref<game::C_ApiManager> api;
    core::Ref<game::C_DataManager> account;
    game::SocketO_DataManager& screens;  // what screens ask and hear
};
