#pragma once
#include "core/Time.h"
#include <optional>
#include <string>

namespace codec {

// "2024-02-29T23:59:59.5Z": Z follows a time in UTC, an offset a local one.
std::string toText(core::DateTime time);
std::optional<core::DateTime> dateFromText(std::string_view text);

// "[-][d.]hh:mm:ss[.fffffff]"
std::string toText(core::TimeSpan span);
std::optional<core::TimeSpan> spanFromText(std::string_view text);

}
