/*
 * Builds one red log line from the part's and the object's names, or from the caller's fallback
 * text when `object` is null.
 */
#include "battle/effects/TemplateCheck.h"
#include "engine/Log.h"

namespace game {

static Text red(const Text& text) { return "<color=#FF0000>" + text + "</color>"; }

// "PART not found in OBJECT"
void ReportMissing(const SceneObject* object, const Text& part, const Text& otherwise) {
    Text line = object ? "Không tìm thấy " + red(part) + " Trong " + red(object->name()) : red(otherwise);
    Log::error(line.view());
}

}
