#pragma once
#include "game.h"

namespace game {

// Sends the battle's result for its owner. After a failure a popup offers to try again, after the third only
// to quit; a missing network costs no attempt. It falls silent when its owner is gone.
class ResultUpload {
public:
    ResultUpload();
    ResultUpload(const ResultUpload&) = delete;
    ~ResultUpload();

    void Send();

private:
    class Attempts;
    Ref<Attempts> attempts_;
};

// Whether this player gets an advert between a battle and its result.
bool IsEndGameAdvertDue();
void LoadEndGameAdvert();  // if it is due, and not ready yet

}
