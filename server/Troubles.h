#pragma once
#include <cstdint>
#include <map>
#include <mutex>
#include <string>

namespace server {

// A way in which an operation misbehaves, so that the game's handling of it can be tried.
struct Trouble {
    enum Kind : uint8_t {
        None,        // a proper answer, perhaps late
        Empty,       // no body
        Status,      // HTTP error `value`
        Code,        // return code `value`; nothing is carried out
        NoData,      // carried out, but the answer lacks its data
        Plain,       // not gzipped
        NotJson,     // gzipped nonsense
        WrongShape,  // JSON with a text where a number belongs
        NoDate,      // carried out, without the date that sets the game's clock
        BadDate,
        CutBefore,  // the connection ends before anything is carried out
        CutAfter,   // it ends before the answer, or in the middle of a file; everything is carried out
        Slow,       // it takes `value` milliseconds; a file comes bit by bit
        Token,      // the token is refused
        Luck        // none at all: chance begins anew from `value`, so that a test knows what it brings
    };
    Kind kind = None;
    int value = 0;
    int milliseconds = 0;  // before anything else happens
    int times = 1;         // so many requests; -1: until it is taken back
};

class Troubles {
public:
    // An operation goes by the last word of its path, such as "BuyWeapon", a file by its name; "*" stands for
    // all that have no trouble of their own.
    void set(const std::string& operation, Trouble trouble);
    void clear();
    // For the next request of an operation.
    Trouble take(const std::string& operation);

    // "empty", "code", ...; None for an unknown word.
    static Trouble::Kind kindNamed(const std::string& name);

private:
    std::mutex lock_;
    std::map<std::string, Trouble> troubles_;
};

}
