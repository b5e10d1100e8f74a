// The slot machine and the board of its winners.
#include "account/Common.h"
#include "config/model/Chests.h"

namespace game {

constexpr int Jackpot = 8;  // results 0 to 7 are the prizes of the table, the best last

// What is won comes as a reward that the machine shows.
Response<SpinResponseData> C_DataManager::Spin(Ref<SpinRequestData> request) {
    auto answer = change([&] { return ask(SocketI->Spin, request); });
    auto& slot = config().SlotConfig;
    if (!answer.isOk() || request->Admob || !slot || AccountDataNull()) return answer;
    UpdateCurrency(false, int64_t(slot->SpinGold) * at(slot->Bets, request->BetIndex));
    auto& avatars = accountInfo()->AvatarAndBorder;
    if (!avatars) avatars = List<int>::empty();
    if (answer && answer->Result == Jackpot && slot->RewardAvatarId &&
        !avatars.contains(slot->RewardAvatarId))
        avatars.add(slot->RewardAvatarId);
    return answer;
}

// Whoever looks again only tells the server so.
Response<SpinLeadearboardResponseData> C_DataManager::SpinLeaderBoard() {
    auto request = make<SpinLeaderBoardRequestData>();
    request->Get = !winners_;
    auto response = ask(SocketI->SpinLeaderBoard, request);
    if (!winners_) winners_ = response;
    return winners_;
}

void C_DataManager::OnSpinJackpotNtf(int amount) {
    if (winners_ && winners_->Data) winners_->Data->Jackpot = float(amount);
}

// Places: the latest jackpot, four good prizes, the latest win of any kind.
void C_DataManager::OnSpinRewardNtf(Text nickname, int gold) {
    constexpr int LeastJackpot = 1000, Places = 6, LastPrize = 4;
    auto& slot = config().SlotConfig;
    if (!winners_ || !winners_->Data || !slot || !slot->Rewards) return;
    bool isJackpot = gold >= LeastJackpot;
    int prize = isJackpot ? gold : slot->Rewards.indexOf(gold);
    if (prize < 0) return;
    auto& board = winners_->Data->Leaderboards;
    if (!board) board = List<Ref<MLeaderboardAttribute>>::empty();
    while (board.size() < Places) board.add(nullptr);

    auto win = make<MLeaderboardAttribute>();
    win->Id = prize;
    win->Name = nickname;
    win->DateTime = DateTime::utcNow();
    if (isJackpot) board[0] = win;
    for (int place = 1; !isJackpot && prize < Jackpot && place <= LastPrize; ++place)
        if (!board[place] || board[place]->Id < prize) {
            board[place] = win;
            break;
        }
    board[Places - 1] = win;
    tell(SocketO->OnJackpotLeaderboardChanged, board);
}

}
