#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// The formulas, or "sums", that authored numbers are made of: "price(level)*1.5", "round(40*1.2^n,5)".
//
//     + - * / ^ ( )    < <= > >= == != (1 or 0)
//     min(a,b,...) max(a,b,...) floor(x) ceil(x) round(x) round(x,step) mod(x,n) sin(degrees) cos(degrees)
//     if(condition,a,b)   pick(i,a,b,c,...): the i-th of them, from 0; beyond the ends the nearest
//
// and the names that stand around them.
class Names {
public:
    Names() = default;
    explicit Names(const Names* outer) : outer_(outer) {}

    struct Value {
        double number = 0;
        std::string text;  // as written; a number's own text
        bool isText = false;
    };
    void set(const std::string& name, double number);
    void set(const std::string& name, std::string text);

    // A sum under a name, worked out where it is used: "price(level)" with its formula.
    struct Curve {
        std::vector<std::string> parameters;
        std::string formula;
    };
    void define(std::string_view head, std::string formula);

    const Value* value(std::string_view name) const;
    const Curve* curve(std::string_view name) const;
    // The names outside all others, which curves see.
    const Names& outermost() const { return outer_ ? outer_->outermost() : *this; }

private:
    const Names* outer_ = nullptr;
    std::map<std::string, Value, std::less<>> values_;
    std::map<std::string, Curve, std::less<>> curves_;
};

// Throws Fault that says what is wrong.
double workOut(std::string_view formula, const Names& names);

// A text with the sums in its braces worked out: "region_{region+1}". Text values go in as they are.
std::string fillIn(std::string_view text, const Names& names);

// The parts between commas that stand in no brackets.
std::vector<std::string_view> partsOf(std::string_view text, char separator = ',');

std::string shortest(double number);

}
