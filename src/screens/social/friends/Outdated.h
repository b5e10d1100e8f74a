#pragma once
#include "text/FriendTexts.h"
#include "widgets/ServerRequest.h"

namespace game {

// The other player has accepted, withdrawn or gone since the list was fetched. It is fetched anew by itself.
template <class T> void OnOutdated(const Ref<ServerRequest<T>>& request, const Action<void()>& act) {
    for (auto code :
         {ReturnCode::AlreadyAddFriend, ReturnCode::AlreadyUnFriend, ReturnCode::AccountIsInvalid})
        request->on(code, act);
}

}
