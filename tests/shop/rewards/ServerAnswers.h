#pragma once
#include "config/model/api/Envelope.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "tests/ui/switchboard/MenuTest.h"
#include <thread>

namespace game {

// The main menu, with a server that answers as the test says.
class ServedMenuTest : public MenuTest {
protected:
    void SetUp() override {
        Config::IsPlayed = true;  // straight to the main menu
        enter();
        w.create("dispatcher")->add<TimeManager>();
        frame();
    }
    void TearDown() override {
        Config::IsPlayed = false;
        ConfigDataHelper::data = nullptr;
    }

    template <class T> static Response<T> answer(Ref<T> data = make<T>()) {
        auto answer = make<HttpResponse<T>>();
        answer->ReturnCode = ReturnCode::OK;
        answer->Data = std::move(data);
        return answer;
    }
    // Until all that was asked is answered, and shown.
    void letServerAnswer() {
        for (int i = 0; i < 2000 && (i < 3 || FutureBase::isBusy()); ++i) {
            frame();
            GameLock::Release others;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        for (int i = 0; i < 3; ++i) frame();
    }
};

}
