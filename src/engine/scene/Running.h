#pragma once
#include <algorithm>
#include <cstddef>
#include <vector>

namespace engine {

class World;

// The running components of one kind, in the order in which they started to run. They join it in onActivated
// and leave it in onDeactivated; both may happen while it is walked. Kept as a part of the world:
//     world().part<Running<Animator>>().add(*this);
template <class T> class Running {
public:
    explicit Running(World&) {}

    void add(T& one) { all_.push_back(&one); }
    void remove(T& one) {
        if (!walks_) {
            std::erase(all_, &one);
            return;
        }
        std::replace(all_.begin(), all_.end(), &one, static_cast<T*>(nullptr));
        holes_ = true;
    }
    // Those that join meanwhile wait for the next walk.
    template <class F> void each(F&& act) {
        ++walks_;
        for (size_t i = 0, count = all_.size(); i < count; ++i)
            if (all_[i]) act(*all_[i]);
        if (--walks_ || !holes_) return;
        std::erase(all_, nullptr);
        holes_ = false;
    }

private:
    std::vector<T*> all_;
    int walks_ = 0;
    bool holes_ = false;
};

}
