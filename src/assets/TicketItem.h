#pragma once
#include "engine/ui/Label.h"
#include "game.h"

namespace game {

struct Ticket;

// On the model of a ticket: what it gives, as 30% or +2.
class TicketItem : public Component {
    COMPONENT(TicketItem, Component);
    FIELD(myText, Ref<Label>);

public:
    void SetInfo(const Ref<Ticket>& ticket);
    static Text BonusOf(const Ticket& ticket);  // null when it gives nothing
};

}
