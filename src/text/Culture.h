#pragma once
#include "core/Time.h"
#include "game.h"

namespace game {

// How a country writes amounts of money.
struct Culture {
    const char* currency;  // ISO code
    const char* symbol;
    bool symbolFirst;
    const char *group, *decimal;
    int decimals;

    Text Currency(double amount) const;                     // 1234.5 as $1,234.50
    static const Culture* ofCurrency(const Text& isoCode);  // null when none uses it
};

// As the country of the currency writes it; "XYZ 4.90" when no country is known.
Text PriceIn(const Text& isoCode, double amount);
Text PriceWithCode(const Text& isoCode, double amount);  // "USD 4.90"

// As the current language writes them: 1,234 and 12.5, or 1.234 and 12,5.
Text Grouped(int64_t amount, int leastDigits = 1);
Text Decimal(std::string number);

// As the current language writes them: 12/26/2026 9:05 AM, or 26/12/2026 09:05.
Text DateOf(DateTime time);
Text DateAndTime(DateTime time, bool withSeconds = false);

// In the same order everywhere; only the signs are those of the current language: 12.26.2026 and 09:05 AM.
Text MonthFirst(DateTime time);
Text TwelveHourClock(DateTime time);

}
