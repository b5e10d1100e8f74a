/*
 * Keeps count of the requests under way and decides what the player is told when one fails. The
 * constructor counts a request in and shows the busy overlay; finish counts it out and hides the
 * overlay after the last one. Both counters are shared by all requests, and an order counts in
 * both.
 */
#include "widgets/ServerRequest.h"
#include "engine/Log.h"
#include "engine/ui/Ui.h"
#include "text/PopupTexts.h"

namespace game {

static int waiting = 0, orders = 0;

ServerRequestSigns& ServerRequestSigns::get() {
    static ServerRequestSigns signs;
    return signs;
}

bool ServerRequestSigns::isWaiting() { return waiting > 0; }
bool ServerRequestSigns::isOrdering() { return orders > 0; }

void detail::reportUnserved(const Component& screen, const std::type_info& message) {
    engine::Log::error(std::string(screen.type().name) + " asks what nobody serves: " + readable(message));
}

ServerRequestBase::ServerRequestBase(Component* screen, RequestKind kind) :
    tellsRefusals_(kind == RequestKind::Order), kind_(kind), screen_(screen) {
    countAs(1);
    ServerRequestSigns::get().ShowLoading->Publish();
}

// A request may never be delivered, as when the program ends.
ServerRequestBase::~ServerRequestBase() {
    // After finish this is skipped, so a request is counted out just once.
    if (waits_) countAs(-1);
}

void ServerRequestBase::countAs(int change) {
    waiting += change;
    if (kind_ != RequestKind::Order) return;
    orders += change;
    // Loads have returned above, so they leave the pointers alone.
    if (auto* ui = Ui::current()) ui->pointers().setUnderWay(orders > 0);
}

bool ServerRequestBase::finish() {
    waits_ = false;
    countAs(-1);
    // With two requests under way the first to finish leaves the count at 1, and the overlay stays
    // for the second.
    if (!waiting) ServerRequestSigns::get().HideLoading->Publish();
    return bool(screen_);
}

void ServerRequestBase::refused(std::optional<ReturnCode> code) {
    static constexpr std::pair<ReturnCode, PopupConfirmEnum> usual[]{
        {ReturnCode::LockedItem, PopupConfirmEnum::ItemLocked},
        {ReturnCode::NotEnoughCash, PopupConfirmEnum::MoreCash},
        {ReturnCode::NotEnoughGold, PopupConfirmEnum::MoreGold}};
    auto& signs = ServerRequestSigns::get();
    // An empty code equals no row, so a missing answer passes both tables and reaches the branch
    // for no connection.
    auto isCode = [&](auto& row) { return row.first == code; };
    // The screen's own meanings come first: one for NotEnoughGold replaces the usual popup, even
    // where refusals are not told.
    if (auto own = std::ranges::find_if(meanings_, isCode); own != meanings_.end()) {
        own->second();
    } else if (auto* popup = std::ranges::find_if(usual, isCode); popup != std::end(usual)) {
        if (tellsRefusals_) signs.ShowPopupConfirm->Publish(popup->second);
    } else if (!code || code == ReturnCode::InternalServerError) {
        if (tellsRefusals_)
            unanswered_ ? unanswered_() : signs.ShowPopupOk->Publish(PopupContent::NotConnect());
    } else if (kind_ == RequestKind::Order && code != ReturnCode::OK) {
        api::doubtAccount();  // the button promised something else
    }
    // Runs after each of the branches above, also after a meaning of its own. The screen is
    // checked again because a callback may have closed it.
    if (screen_) otherwise_();
}

}
