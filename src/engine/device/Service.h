#pragma once
#include "core/Fault.h"
#include <utility>

namespace engine {

// Base of what a phone, a store or an advertiser offers behind a small interface. The one made last serves;
// when it goes, the one before serves again: tests make their own.
template <class T> class Service {
public:
    static T& get() {
        if (!current()) throw core::Fault("nobody offers this service");
        return static_cast<T&>(*current());
    }
    static bool exists() { return current(); }
    Service(const Service&) = delete;

protected:
    Service() : before_(std::exchange(current(), this)) {}
    ~Service() { current() = before_; }

private:
    static Service*& current() {
        static Service* current = nullptr;
        return current;
    }
    Service* before_;
};

}
