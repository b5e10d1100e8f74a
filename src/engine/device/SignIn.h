#pragma once
#include "engine/Engine.h"
#include "engine/device/Service.h"
#include "engine/device/StandIn.h"

namespace engine {

// The player's account with the maker of the phone.
class SignIn : public Service<SignIn> {
public:
    virtual ~SignIn() = default;
    virtual bool isSupported() const = 0;
    virtual bool isSignedIn() const = 0;
    virtual Text userId() const = 0;                   // empty until signed in
    virtual void signIn(Action<void(bool)> done) = 0;  // hears whether it worked, perhaps on another thread
};

inline SignIn& playerSignIn() { return SignIn::get(); }

// Signs in a player that it is given.
class StandInSignIn : public SignIn, public StandIn {
public:
    Text player;  // null: signing in fails
    bool supported = true;

    bool isSupported() const override { return supported; }
    bool isSignedIn() const override { return signedIn_; }
    Text userId() const override { return signedIn_ ? player : Text(""); }
    void signIn(Action<void(bool)> done) override {
        answer([this, done = std::move(done)] { done(signedIn_ = supported && player); });
    }

private:
    bool signedIn_ = false;
};

}
