/*
 * A value is kept as JSON text in json_, and apart from json() the readers parse that text anew
 * when called. Plain text enters through the constructor, which quotes and escapes it, while
 * ofJson takes finished JSON once it has parsed. whole() and isTrue() read through text(), so a
 * quoted number or word counts like a bare one.
 */
#include "engine/net/RealtimeValue.h"
#include <charconv>
#include <nlohmann/json.hpp>
#include <strings.h>

namespace engine {

using Json = nlohmann::json;

static Json parsed(const Text& json) { return Json::parse(json.view(), nullptr, false); }
// Bytes that are not UTF-8 come out as replacement characters; by default dump would throw on
// them.
static std::string written(const Json& json) {
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

RealtimeValue::RealtimeValue(const Text& text) :
    json_(text ? Text(written(Json(text.view()))) : Text("null")) {}

RealtimeValue RealtimeValue::ofJson(Text json) {
    if (parsed(json).is_discarded()) throw Fault("not JSON: " + json.str().substr(0, 80));
    RealtimeValue value;
    value.json_ = std::move(json);
    return value;
}

Text RealtimeValue::text() const {
    Json json = parsed(json_);
    if (json.is_null()) return nullptr;
    return json.is_string() ? Text(json.get_ref<const std::string&>()) : json_;
}

// Reads a leading number and ignores the rest: 12.7 gives 12. A word such as true, or a number too
// large for int, gives `otherwise`.
int RealtimeValue::whole(int otherwise) const {
    std::string number = text().str();
    int value = 0;
    auto end = std::from_chars(number.data(), number.data() + number.size(), value);
    return end.ec == std::errc() ? value : otherwise;
}

bool RealtimeValue::isTrue() const { return !strcasecmp(text().str().c_str(), "true"); }

List<RealtimeValue> RealtimeValue::list() const {
    Json json = parsed(json_);
    if (!json.is_array()) return nullptr;
    auto values = List<RealtimeValue>::empty(int(json.size()));
    for (auto& element : json) {
        RealtimeValue value;
        value.json_ = written(element);
        values.add(std::move(value));
    }
    return values;
}

}
