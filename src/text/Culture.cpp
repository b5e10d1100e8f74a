#include "text/Culture.h"
#include "text/Casing.h"
#include "text/Format.h"

namespace game {

static constexpr const char* Space = "\u00a0";

static constexpr Culture cultures[] = {
    {"USD", "$", true, ",", ".", 2},     {"EUR", " €", false, ".", ",", 2},
    {"GBP", "£", true, ",", ".", 2},     {"VND", " ₫", false, ".", ",", 0},
    {"JPY", "¥", true, ",", ".", 0},     {"CNY", "¥", true, ",", ".", 2},
    {"KRW", "₩", true, ",", ".", 0},     {"TWD", "NT$", true, ",", ".", 2},
    {"HKD", "HK$", true, ",", ".", 2},   {"SGD", "S$", true, ",", ".", 2},
    {"THB", "฿", true, ",", ".", 2},     {"IDR", "Rp", true, ".", ",", 0},
    {"MYR", "RM", true, ",", ".", 2},    {"PHP", "₱", true, ",", ".", 2},
    {"INR", "₹", true, ",", ".", 2},     {"RUB", " ₽", false, Space, ",", 2},
    {"UAH", " ₴", false, Space, ",", 2}, {"PLN", " zł", false, Space, ",", 2},
    {"TRY", "₺", true, ".", ",", 2},     {"BRL", "R$ ", true, ".", ",", 2},
    {"MXN", "$", true, ",", ".", 2},     {"CAD", "$", true, ",", ".", 2},
    {"AUD", "$", true, ",", ".", 2},     {"CHF", "CHF ", true, "’", ".", 2},
    {"SAR", " ر.س", false, ",", ".", 2}, {"AED", " د.إ", false, ",", ".", 2},
    {"EGP", " ج.م", false, ",", ".", 2},
};

const Culture* Culture::ofCurrency(const Text& isoCode) {
    for (auto& culture : cultures)
        if (isoCode == culture.currency) return &culture;
    return nullptr;
}

static std::string grouped(std::string digits, std::string_view separator) {
    for (int i = int(digits.size()) - 3; i > 0; i -= 3) digits.insert(size_t(i), separator);
    return digits;
}

Text Culture::Currency(double amount) const {
    double units = std::round(std::abs(amount) * std::pow(10, decimals));
    auto all = Digits(int64_t(units), decimals + 1).str();
    std::string text = grouped(all.substr(0, all.size() - size_t(decimals)), group);
    if (decimals) text += decimal + all.substr(all.size() - size_t(decimals));
    text = symbolFirst ? symbol + text : text + symbol;
    return amount < 0 ? "-" + text : text;
}

Text PriceIn(const Text& isoCode, double amount) {
    auto culture = Culture::ofCurrency(isoCode);
    return culture ? culture->Currency(amount) : PriceWithCode(isoCode, amount);
}
Text PriceWithCode(const Text& isoCode, double amount) {
    auto culture = Culture::ofCurrency(isoCode);
    char digits[40];
    std::snprintf(digits, sizeof digits, "%.*f", culture ? culture->decimals : 2, amount);
    return isoCode + " " + digits;
}

static std::string_view groupSeparator() {
    static const std::unordered_map<std::string_view, const char*> separators{
        {"vi", "."},   {"de", "."},   {"es", "."},   {"it", "."},   {"pt", "."},   {"id", "."},
        {"tr", "."},   {"nl", "."},   {"da", "."},   {"el", "."},   {"ru", Space}, {"uk", Space},
        {"pl", Space}, {"fr", Space}, {"cs", Space}, {"sv", Space}, {"fi", Space}};
    auto i = separators.find(casingLanguage().view().substr(0, 2));
    return i == separators.end() ? "," : i->second;
}

Text Grouped(int64_t amount, int leastDigits) {
    std::string sign = amount < 0 ? "-" : "";
    return sign + grouped(Digits(std::abs(amount), leastDigits).str(), groupSeparator());
}

Text Decimal(std::string number) {
    if (groupSeparator() != ",") std::ranges::replace(number, '.', ',');
    return number;
}

static bool speaksEnglish() {
    Text language = casingLanguage();  // empty until somebody chooses one
    return language.isEmpty() || language.view().starts_with("en");
}

Text DateOf(DateTime time) {
    auto [year, month, day] = time.date();
    return speaksEnglish() ? Format("{0}/{1}/{2}", month, day, year)
                           : Format("{0}/{1}/{2}", Digits(day, 2), Digits(month, 2), year);
}

Text DateAndTime(DateTime time, bool withSeconds) {
    auto clock = time.timeOfDay();
    int hours = clock.hours();
    Text minutes = Digits(clock.minutes(), 2);
    if (withSeconds) minutes = Format("{0}:{1}", minutes, Digits(clock.seconds(), 2));
    return DateOf(time) + " " +
           (speaksEnglish() ? Format("{0}:{1} {2}", (hours + 11) % 12 + 1, minutes, hours < 12 ? "AM" : "PM")
                            : Format("{0}:{1}", Digits(hours, 2), minutes));
}

}
