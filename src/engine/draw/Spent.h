#pragma once

namespace engine {

// Milliseconds in three ways. Other programs on the machine lengthen the first much, the others little.
struct Spent {
    double clock = 0;
    double allCores = 0;
    double thisThread = 0;  // where a processor draws, corners are worked out here: more cores do not help

    static Spent now();
    Spent operator-(const Spent& earlier) const;
    void keepLeast(const Spent& other);
};

}
