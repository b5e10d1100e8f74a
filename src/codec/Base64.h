#pragma once
#include "core/List.h"
#include <optional>
#include <string>

namespace codec {

std::string toBase64(std::string_view bytes);
// Null when the text is not Base64.
std::optional<core::Bytes> fromBase64(std::string_view text);

}
