#pragma once
#include "engine/ui/Rectangle.h"

namespace engine {

// A cell of a message list, as high as what it shows. Games derive their own from it.
class MessageCell : public Component {
    COMPONENT(MessageCell, Component);

public:
    int index() const { return row_; }
    virtual void onEntry(const Ref<Object>& entry, int row) {}

private:
    friend class MessageList;
    int row_ = -1;
};

}
