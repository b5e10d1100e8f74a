#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

// One chat message.
struct ChatData : Record {
    MESSAGE(ChatData);
    MEMBER(1, AccountId, Text);    // sender
    MEMBER(2, ChatType, int32_t);  // 0 lobby, 1 global, 2 region, 3 friend, 4 private from others
    MEMBER(3, SenderName, Text);
    MEMBER(4, Message, Text);
    MEMBER(5, Region, Text);        // region channel
    MEMBER(6, Timestamp, int64_t);  // seconds since 1970-01-01 UTC
    MEMBER(7, AvatarId, int32_t);   // of the sender
    MEMBER(8, BorderId, int32_t);   // of the sender
    MEMBER(9, CountryName, Text);   // of the sender
};

// Chat history that the hub sends on request.
struct ChatCache : Record {
    MESSAGE(ChatCache);
    MEMBER(1, Global, List<Ref<ChatData>>);
    MEMBER(2, Region, List<Ref<ChatData>>);
};

}
