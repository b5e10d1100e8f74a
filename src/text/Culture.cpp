/*
 * Writes prices, numbers, dates and times. Prices follow the country of the currency, through the
 * cultures table, whatever language is set. Numbers and dates follow casingLanguage(), asked anew
 * at each call, through the writings table. Both share grouped() for the thousands and Digits()
 * for leading zeros.
 */
#include "text/Culture.h"
#include "text/Casing.h"
#include "text/Format.h"
#include <unicode/dtfmtsym.h>

namespace game {

// A no-break space keeps a number on one line. It takes two bytes in UTF-8, which is why
// separators are strings and not single characters.
static constexpr const char* Space = "\u00a0";

// A symbol carries its own gap: " €" brings the space that stands between amount and sign, "$" has
// none. The last number is how many decimals are written, and Currency rounds to it.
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

// Takes bare digits: a minus sign would be counted as one, and "-123" would become "-,123".
// Working from the right keeps the positions still to come valid: "1234567", then "1234,567", then
// "1,234,567".
static std::string grouped(std::string digits, std::string_view separator) {
    for (int i = int(digits.size()) - 3; i > 0; i -= 3) digits.insert(size_t(i), separator);
    return digits;
}

Text Culture::Currency(double amount) const {
    // Rounding the whole amount in its smallest unit carries over correctly: 0.999 with two
    // decimals is 100 units, so "1.00".
    double units = std::round(std::abs(amount) * std::pow(10, decimals));
    // One digit more than the decimals guarantees something before the decimal sign: 0.05 is 5
    // units, padded to "005", then split into "0" and "05".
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
// An unknown currency gets two decimals, a known one its own number, so JPY 500 has none.
// Thousands are not grouped.
Text PriceWithCode(const Text& isoCode, double amount) {
    auto culture = Culture::ofCurrency(isoCode);
    char digits[40];
    std::snprintf(digits, sizeof digits, "%.*f", culture ? culture->decimals : 2, amount);
    return isoCode + " " + digits;
}

namespace {

// How a language writes numbers and dates. In a date {0} is the day, {1} the month, {2} the year.
struct Writing {
    std::string_view language;
    const char* group = ",";  // between thousands; beside a comma the decimal sign is a point, else a comma
    const char* date = "{0}/{1}/{2}";
};
// MonthFirst takes the sign at index 3 of these patterns. Each must therefore start with a place
// of three characters, followed by a sign of one byte.
constexpr const char *Dotted = "{0}.{1}.{2}", *YearFirst = "{2}/{1}/{0}";
constexpr Writing writings[] = {{"vi", "."},
                                {"es", "."},
                                {"pt", "."},
                                {"id", "."},
                                {"de", ".", Dotted},
                                {"tr", ".", Dotted},
                                {"ru", Space, Dotted},
                                {"uk", Space, Dotted},
                                {"kk", Space, Dotted},
                                {"uz", Space, Dotted},
                                {"fr", Space},
                                {"zh", ",", YearFirst},
                                {"ja", ",", YearFirst},
                                {"ko", ",", YearFirst},
                                {"fa", ",", YearFirst}};

const Writing& currentWriting() {
    // Static, because a reference to it is returned. It serves the languages that are not in the
    // table, and also the empty language: commas between thousands and slashes in dates.
    static constexpr Writing usual;
    // Comparing the first two letters lets a code with a region, such as "pt-BR", find its
    // language.
    auto found = std::ranges::find(writings, casingLanguage().view().substr(0, 2), &Writing::language);
    return found == std::end(writings) ? usual : *found;
}

}

Text Grouped(int64_t amount, int leastDigits) {
    // The sign is taken off before grouping and put back after. Zeros from leastDigits are grouped
    // like other digits: Grouped(5, 4) gives "0,005" in English.
    std::string sign = amount < 0 ? "-" : "";
    return sign + grouped(Digits(std::abs(amount), leastDigits).str(), currentWriting().group);
}

// Expects a plain number with a point and no thousands: each point turns into a comma, so an
// already grouped number would be garbled.
Text Decimal(std::string number) {
    if (std::string_view(currentWriting().group) != ",") std::ranges::replace(number, '.', ',');
    return number;
}

static bool speaksEnglish() {
    Text language = casingLanguage();  // empty until somebody chooses one
    return language.isEmpty() || language.view().starts_with("en");
}

Text DateOf(DateTime time) {
    auto [year, month, day] = time.date();
    // English dates go month first without leading zeros. The other patterns number the places
    // day, month, year, so the arguments keep that order even where the year is written first.
    return speaksEnglish() ? Format("{0}/{1}/{2}", month, day, year)
                           : Format(currentWriting().date, Digits(day, 2), Digits(month, 2), year);
}

// Shifting by 11 before the remainder makes both midnight and noon 12: 0 gives 11 % 12 + 1 = 12,
// and 13 gives 24 % 12 + 1 = 1.
static int onTwelveHours(int hours) { return (hours + 11) % 12 + 1; }

Text DateAndTime(DateTime time, bool withSeconds) {
    auto clock = time.timeOfDay();
    int hours = clock.hours();
    Text minutes = Digits(clock.minutes(), 2);
    // Seconds are joined to the minutes beforehand, so that both clock patterns below can stay as
    // they are and AM or PM still comes last.
    if (withSeconds) minutes = Format("{0}:{1}", minutes, Digits(clock.seconds(), 2));
    return DateOf(time) + " " +
           (speaksEnglish() ? Format("{0}:{1} {2}", onTwelveHours(hours), minutes, hours < 12 ? "AM" : "PM")
                            : Format("{0}:{1}", Digits(hours, 2), minutes));
}

Text MonthFirst(DateTime time) {
    constexpr int Separator = 3;  // behind the first number of the pattern
    return Format("{0}{3}{1}{3}{2}", Digits(time.month(), 2), Digits(time.day(), 2), Digits(time.year(), 4),
                  Text(std::string(1, currentWriting().date[Separator])));
}

// Languages that know no such words write AM and PM.
static Text halfOfDay(bool isMorning) {
    UErrorCode status = U_ZERO_ERROR;
    icu::DateFormatSymbols words(icu::Locale(casingLanguage().str().c_str()), status);
    int count = 0;
    // The strings belong to `words`, so they are copied out while it lives. Index 0 is the
    // morning.
    auto* halves = words.getAmPmStrings(count);
    std::string word;
    if (U_SUCCESS(status) && count == 2) halves[isMorning ? 0 : 1].toUTF8String(word);
    return word.empty() ? Text(isMorning ? "AM" : "PM") : Text(word);
}

Text TwelveHourClock(DateTime time) {
    auto clock = time.timeOfDay();
    return Format("{0}:{1} {2}", Digits(onTwelveHours(clock.hours()), 2), Digits(clock.minutes(), 2),
                  halfOfDay(clock.hours() < 12));
}

}
