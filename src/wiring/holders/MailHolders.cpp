/*
 * Runs HOLDERS once over the header's structs; one added there has to be added to this list too.
 */
#include "wiring/holders/MailHolders.h"

namespace game {

HOLDERS(SocketI_MailBox, SocketO_LMailBox, SocketI_MailNewScrollViewRow, SocketO_MailNewScrollViewRow,
        SocketI_MailRewardScrollViewRow, SocketO_MailRewardScrollViewRow, SocketI_MailPurchaseScrollViewRow,
        SocketO_MailPurchaseScrollViewRow, SocketI_LeaderBoard, SocketO_LeaderBoard, SocketO_LLeaderBoard);

}
