/*
 * Lists the twelve holders of DialogHolders.h, question and message popups, quests and tutorial
 * alike.
 */
#include "wiring/holders/DialogHolders.h"

namespace game {

HOLDERS(SocketI_LPopupConfirm, SocketO_LPopupConfirm, SocketO_LPopupOk, SocketO_LPopupRating, SocketI_LQuest,
        SocketO_LQuest, SocketI_LPopupDailyQuest, SocketO_LPopupDailyQuest, SocketI_LPopupChangeQuest,
        SocketO_LPopupChangeQuest, SocketI_LTutorial, SocketO_LTutorial);

}
