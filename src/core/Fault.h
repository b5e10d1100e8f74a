#pragma once
#include <stdexcept>
#include <string>

namespace core {

// Base of every error that game code can cause. Whoever takes a default on failure catches this.
struct Fault : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct NullReference : Fault {
    NullReference() : Fault("null reference") {}
};
struct OutOfRange : Fault {
    OutOfRange() : Fault("index out of range") {}
};
struct KeyMissing : Fault {
    KeyMissing() : Fault("key not present") {}
};

// Out of line, so that checks cost a compare and a call at each use.
[[noreturn]] void throwNull();
[[noreturn]] void throwRange();
[[noreturn]] void throwKey();

// Runs a look-up; any fault in it gives the default.
template <class T, class F> T orElse(T otherwise, F&& lookUp) {
    try {
        return lookUp();
    } catch (const Fault&) {
        return otherwise;
    }
}

}
