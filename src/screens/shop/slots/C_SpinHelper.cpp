/*
 * Feeds a single label with news of slot machine wins sent by the SignalR hub. OnSpinReward starts
 * Add, which waits and then appends a formatted text to loadingTextStatesNewFeed; RotateText takes
 * texts from its front at a fixed interval. Scroll moves the label on its own, without regard to
 * when the text changes.
 */
#include "screens/shop/slots/C_SpinHelper.h"
#include "engine/ui/Rectangle.h"
#include "net/SignalRManager.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(C_SpinHelper);

void C_SpinHelper::OnComponentCreate() {
    if (useScrollTween) Scroll();
    if (useRotateText) startRoutine(RotateText());
    if (auto hub = SignalRManager::Instance())
        hub->SpinRewardNtf->AddListener({this, &C_SpinHelper::OnSpinReward});
}

void C_SpinHelper::OnComponentDestroy() {
    if (auto hub = SignalRManager::Instance())
        hub->SpinRewardNtf->RemoveListener({this, &C_SpinHelper::OnSpinReward});
    SocketO->Dispose();
}

void C_SpinHelper::Scroll() {
    constexpr float End = -800, Seconds = 25;
    Ref line(&gameNewFeed->rectangle());
    Tween::number(*gameNewFeed->object(), line->anchoredPosition().x, End, Seconds, [line](float x) {
        // Only x is driven; y is read back each time, so the line keeps its height.
        line->setAnchoredPosition({x, line->anchoredPosition().y});
    }).forever();
}

// When many win at once, some are left out.
void C_SpinHelper::OnSpinReward(Text nickname, int gold) {
    constexpr int MostWaiting = 10;
    if (loadingTextStatesNewFeed.size() <= MostWaiting && isRunning()) startRoutine(Add(nickname, gold));
}

// A win shows only when the winner's own reels have stopped.
Routine C_SpinHelper::Add(Text nickname, int gold) {
    // Matches the slot machine, whose last reel stops after 2 + 2 * 0.5 = 3 seconds.
    co_await seconds(3);
    loadingTextStatesNewFeed.add(Format(UITextContent::SpinReward(), nickname, gold));
}

Routine C_SpinHelper::RotateText() {
    for (;;) {
        // The wait comes first, so even news already in the list appears only after a full delay.
        co_await seconds(delay);
        bool hasNews = !loadingTextStatesNewFeed.isEmpty();
        gameNewFeed->setText(hasNews ? loadingTextStatesNewFeed[0] : Text(""));
        if (hasNews) loadingTextStatesNewFeed.removeAt(0);
    }
}

}
