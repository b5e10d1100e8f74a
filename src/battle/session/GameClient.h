#pragma once
#include "framework/messaging/Messages.h"

namespace game {

enum class ModeType : int32_t;
struct ModeDunecrestConfig;

// The set-up of battles as the menus know it. It outlives scenes, and may be missing.
class GameClient {
public:
    static GameClient* Instance() { return instance_; }
    virtual ~GameClient() { instance_ = nullptr; }

    // The mission of the defence mode with this score, and its map, become the player's choice.
    static void ChooseMission(int score);
    // Level -1: as far as the player has come.
    virtual bool SetMyFightConfig(Ref<ModeDunecrestConfig> mission, int level, ModeType mode) = 0;
    virtual Text GetMapNameFromFightLevels() = 0;  // of that level; may be empty
    virtual Text GetPVPRandomMap() = 0;            // one on which the mode between players can be played

    const Ref<TED_VoidMessage<bool>> OnJoinedBattle = make<TED_VoidMessage<bool>>();
    const Ref<TED_VoidMessage<Text>> ShowPopupOk = make<TED_VoidMessage<Text>>();

protected:
    GameClient() { instance_ = this; }
    virtual void ChooseModeAndMap(int score) = 0;

private:
    static inline GameClient* instance_ = nullptr;
};

}
