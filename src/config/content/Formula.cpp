/*
 * Works out authored formulas by recursive descent. A Sum holds the text still to be read and eats
 * it from the front, with one method for each level of precedence, from comparison down to value.
 * Names supplies what the words stand for; a curve or a side of an if is worked out by a further
 * Sum, one level deeper. Nothing here skips spaces, so "1 + 2" stops after the 1 and is refused.
 * Whatever cannot be read ends in a Fault.
 */
#include "config/content/Formula.h"
#include "core/Fault.h"
#include <charconv>
#include <cmath>

namespace game {

using core::Fault;

void Names::set(const std::string& name, double number) { values_[name] = {number, shortest(number), false}; }
void Names::set(const std::string& name, std::string text) { values_[name] = {0, std::move(text), true}; }

// For "price(level)" the name is "price" and the only parameter "level". A head without brackets,
// or with empty ones, makes a curve without parameters. The formula is not looked at here, so a
// mistake in it shows when the curve is first used. Defining a name again replaces its curve.
void Names::define(std::string_view head, std::string formula) {
    Curve curve{{}, std::move(formula)};
    size_t open = head.find('(');
    if (open != head.npos) {
        if (head.back() != ')') throw Fault("\"" + std::string(head) + "\" lacks its closing bracket");
        for (auto part : partsOf(head.substr(open + 1, head.size() - open - 2)))
            curve.parameters.emplace_back(part);
    }
    curves_[std::string(head.substr(0, open))] = std::move(curve);
}

// The nearest names win: an outer value is seen only if no inner one has the same name. Null means
// that none has it.
const Names::Value* Names::value(std::string_view name) const {
    auto found = values_.find(name);
    return found != values_.end() ? &found->second : outer_ ? outer_->value(name) : nullptr;
}
const Names::Curve* Names::curve(std::string_view name) const {
    auto found = curves_.find(name);
    return found != curves_.end() ? &found->second : outer_ ? outer_->curve(name) : nullptr;
}

// Splits "a,max(b,c),d" into "a", "max(b,c)" and "d". An empty text has no parts, but "a," has
// two, the last one empty. The parts are views, so the text must outlive them.
std::vector<std::string_view> partsOf(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    int depth = 0;
    size_t from = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        depth += (text[i] == '(') - (text[i] == ')');
        if (text[i] != separator || depth) continue;
        parts.push_back(text.substr(from, i - from));
        from = i + 1;
    }
    if (!text.empty()) parts.push_back(text.substr(from));
    return parts;
}

// The fewest digits that read back as the same number, plain or with an exponent, whichever is
// shorter: 10000 stays "10000", while 100000 becomes "1e+05".
std::string shortest(double number) {
    char text[32];
    auto end = std::to_chars(text, text + sizeof(text), number);
    return std::string(text, end.ptr);
}

namespace {

constexpr double Degree = 3.14159265358979323846 / 180;

// The index is held within the list and then cut to a whole number, so 1.9 picks the second value
// and -3 the first. The list must not be empty; pick ensures that by asking for at least two
// values.
double within(const std::vector<double>& from, double i) {
    return from[size_t(std::clamp(i, 0., double(from.size() - 1)))];
}

// The bounds are checked in Sum::call before run is called, so the functions below index their
// values without looking.
struct Function {
    std::string_view name;
    size_t least, most;
    double (*run)(const std::vector<double>&);
};
// mod takes the sign of its divisor, unlike std::fmod: mod(-1,5) is -1 + 5 = 4.
constexpr Function functions[] = {
    {"min", 1, 99, [](const auto& a) { return *std::min_element(a.begin(), a.end()); }},
    {"max", 1, 99, [](const auto& a) { return *std::max_element(a.begin(), a.end()); }},
    {"floor", 1, 1, [](const auto& a) { return std::floor(a[0]); }},
    {"ceil", 1, 1, [](const auto& a) { return std::ceil(a[0]); }},
    {"round", 1, 2,
     [](const auto& a) {
         // round(43,5) is 8.6 steps, rounded to 9, which gives 45. Halves go away from zero.
         double step = a.size() > 1 ? a[1] : 1;
         return std::round(a[0] / step) * step;
     }},
    {"mod", 2, 2, [](const auto& a) { return a[0] - std::floor(a[0] / a[1]) * a[1]; }},
    {"sin", 1, 1, [](const auto& a) { return std::sin(a[0] * Degree); }},
    {"cos", 1, 1, [](const auto& a) { return std::cos(a[0] * Degree); }},
    {"pick", 2, 99, [](const auto& a) { return within({a.begin() + 1, a.end()}, a[0]); }},
};

class Sum {
public:
    // Both a curve and a side of an if cost one level, so a curve that calls itself inside an if
    // uses two for each step. With f(n) as if(n<1,1,f(n-1)*2), f(24) ends at level 50, and f(25)
    // is refused.
    Sum(std::string_view text, const Names& names, int depth) : rest_(text), names_(names), depth_(depth) {
        if (depth > 50) throw Fault("a curve that needs itself");
    }
    double whole() {
        double value = comparison();
        if (!rest_.empty()) throw Fault("\"" + std::string(rest_) + "\" is not understood");
        return value;
    }

private:
    bool takes(std::string_view sign) {
        if (!rest_.starts_with(sign)) return false;
        rest_.remove_prefix(sign.size());
        return true;
    }
    // The signs of two characters are tried first; otherwise "<=" would be taken as "<" and leave
    // a stray "=". Comparisons do not chain: "1<2<3" leaves "<3", which whole() refuses.
    double comparison() {
        double left = terms();
        if (takes("<=")) return left <= terms();
        if (takes(">=")) return left >= terms();
        if (takes("==")) return left == terms();
        if (takes("!=")) return left != terms();
        if (takes("<")) return left < terms();
        if (takes(">")) return left > terms();
        return left;
    }
    double terms() {
        double sum = factors();
        for (;;)
            if (takes("+"))
                sum += factors();
            else if (takes("-"))
                sum -= factors();
            else
                return sum;
    }
    double factors() {
        double product = signedPower();
        for (;;)
            if (takes("*"))
                product *= signedPower();
            else if (takes("/"))
                product /= signedPower();
            else
                return product;
    }
    // The minus is applied after the power, so -2^2 is -4. The exponent comes through this method
    // again, which groups from the right and allows a sign: 2^3^2 is 2^9 = 512, and 2^-1 is 0.5.
    double signedPower() {
        if (takes("-")) return -signedPower();
        double base = value();
        return takes("^") ? std::pow(base, signedPower()) : base;
    }
    double value() {
        if (takes("(")) {
            double inner = comparison();
            if (!takes(")")) throw Fault("a bracket stays open");
            return inner;
        }
        double number;
        auto end = std::from_chars(rest_.data(), rest_.data() + rest_.size(), number);
        // from_chars also reads words such as "inf" and "nan", so a text that starts with a letter
        // is left to named(), where "infantry" stays a name.
        if (end.ec == std::errc() && !std::isalpha(static_cast<unsigned char>(rest_[0]))) {
            rest_.remove_prefix(size_t(end.ptr - rest_.data()));
            return number;
        }
        return named();
    }
    double named() {
        size_t length = 0;
        while (length < rest_.size() &&
               (std::isalnum(static_cast<unsigned char>(rest_[length])) || rest_[length] == '_'))
            ++length;
        if (!length)
            throw Fault(rest_.empty() ? "a number is missing"
                                      : "\"" + std::string(rest_) + "\" is no number");
        auto name = rest_.substr(0, length);
        rest_.remove_prefix(length);
        if (takes("(")) return call(name);
        if (auto* value = names_.value(name)) {
            if (value->isText)
                throw Fault(std::string(name) + " is the text \"" + value->text + "\", no number");
            return value->number;
        }
        // A curve without parameters may be used without brackets; one with parameters fails in
        // follow() for lack of values.
        if (auto* curve = names_.curve(name)) return follow(name, *curve, {});
        throw Fault("\"" + std::string(name) + "\" names nothing");
    }
    double call(std::string_view name) {
        // Must come before the arguments are read, as reading them works them out.
        if (name == "if") return choice();
        std::vector<double> arguments;
        while (!takes(")")) {
            if (!arguments.empty() && !takes(",")) throw Fault("a bracket stays open");
            arguments.push_back(comparison());
        }
        // The built-in functions are searched first, so a curve called "min" is never reached with
        // brackets.
        for (auto& function : functions)
            if (function.name == name) {
                if (arguments.size() < function.least || arguments.size() > function.most)
                    throw Fault(std::string(name) + " takes another number of values");
                return function.run(arguments);
            }
        if (auto* curve = names_.curve(name)) return follow(name, *curve, arguments);
        throw Fault("there is no curve \"" + std::string(name) + "\"");
    }
    // Only the chosen side is worked out, so that a curve may lean on its own earlier values.
    double choice() {
        // The opening bracket is already eaten, hence 1. The scan stops on the bracket that closes
        // the if, past those of inner calls. The side not chosen is not even parsed, so a mistake
        // in it stays unseen until its turn comes.
        int depth = 1;
        size_t end = 0;
        while (end < rest_.size() && (depth += (rest_[end] == '(') - (rest_[end] == ')'))) ++end;
        auto parts = partsOf(rest_.substr(0, end));
        if (end == rest_.size() || parts.size() != 3) throw Fault("if needs a condition and two values");
        rest_.remove_prefix(end + 1);
        auto inner = [&](std::string_view part) { return Sum(part, names_, depth_ + 1).whole(); };
        return inner(inner(parts[0]) ? parts[1] : parts[2]);
    }
    double follow(std::string_view name, const Names::Curve& curve, const std::vector<double>& arguments) {
        if (arguments.size() != curve.parameters.size())
            throw Fault(std::string(name) + " takes " + std::to_string(curve.parameters.size()) + " values");
        // A curve sees its parameters and the outermost names, not those of whoever calls it: a
        // caller's own parameter must be passed on as an argument.
        Names inner(&names_.outermost());
        for (size_t i = 0; i < arguments.size(); ++i) inner.set(curve.parameters[i], arguments[i]);
        return Sum(curve.formula, inner, depth_ + 1).whole();
    }

    // Neither the text nor the names are copied; both must live until whole() returns.
    std::string_view rest_;
    const Names& names_;
    int depth_;
};

}

double workOut(std::string_view formula, const Names& names) { return Sum(formula, names, 0).whole(); }

std::string fillIn(std::string_view text, const Names& names) {
    std::string filled;
    // With region at 2, "region_{region+1}" becomes "region_3". A brace that never closes ends the
    // loop, and the rest goes in as written. What is filled in is not searched for braces again.
    for (size_t open; (open = text.find('{')) != text.npos;) {
        size_t close = text.find('}', open);
        if (close == text.npos) break;
        filled += text.substr(0, open);
        auto inside = text.substr(open + 1, close - open - 1);
        auto* value = names.value(inside);
        filled += value ? value->text : shortest(workOut(inside, names));
        text.remove_prefix(close + 1);
    }
    return filled.append(text);
}

}
