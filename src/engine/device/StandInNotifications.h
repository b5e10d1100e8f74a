#pragma once
#include "engine/device/Notifications.h"
#include <map>

namespace engine {

// Shows notifications as lines of the log, while the game runs.
class StandInNotifications : public Notifications {
public:
    StandInNotifications();
    ~StandInNotifications();

    void schedule(const Notification& notification) override;
    void cancel(int id) override { waiting_.erase(id); }
    // For tests: the one that waits under this id, or null.
    const Notification* find(int id) const;
    size_t count() const { return waiting_.size(); }

private:
    void step();
    struct Waiting {
        Notification notification;
        double due;  // in real time
    };
    std::map<int, Waiting> waiting_;
    Action<void()> step_;
};

}
