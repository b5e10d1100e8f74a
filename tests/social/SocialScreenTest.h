#pragma once
#include "config/ConfigDataHelper.h"
#include "config/model/GameConfig.h"
#include "config/model/api/Envelope.h"
#include "engine/thread/Future.h"
#include "tests/ui/switchboard/MenuTest.h"

// A screen whose questions the test answers.
class SocialScreenTest : public game::MenuTest {
protected:
    void SetUp() override {
        game::Config::IsPlayed = true;  // straight to the main menu
        game::ConfigDataHelper::data = core::make<game::GameConfig>();
        enter();
    }
    void TearDown() override {
        settle();
        game::Config::IsPlayed = false;
        game::ConfigDataHelper::data = nullptr;
    }

    template <class T> static game::Response<T> answer(game::ReturnCode code = game::ReturnCode::OK) {
        auto answer = core::make<game::HttpResponse<T>>();
        answer->ReturnCode = code;
        if constexpr (requires { answer->Data; }) answer->Data = core::make<T>();
        return answer;
    }
    // Until all answers have come, and what follows from them.
    void settle() {
        do frame();
        while (engine::FutureBase::isBusy());
        frame();
        frame();
    }
};
