/*
 * Declares the chat message and chat history types through one RECORDS list.
 */
#include "config/model/Chat.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(chatRecords, ChatData, ChatCache);

}
