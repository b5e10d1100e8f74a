/*
 * Reads tuning values from the shared configuration on each call, so a replaced configuration
 * takes effect at once.
 */
#include "config/queries/Features.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"

namespace game {

// The member pointer picks the field. A configured 0 counts as not set, so GetSensitive then gives
// 6.6.
static float sensitivity(float FeatureConfig::* value, float otherwise) {
    if (!ConfigDataHelper::data || !ConfigDataHelper::data->FeatureConfig) return otherwise;
    float set = *ConfigDataHelper::data->FeatureConfig.*value;
    return set != 0 ? set : otherwise;
}
float ConfigDataHelper::GetSensitive() { return sensitivity(&FeatureConfig::Sensitivity, 6.6f); }
float ConfigDataHelper::GetSensitiveScope() { return sensitivity(&FeatureConfig::SensitivityScope, 8.5f); }

List<int> ConfigDataHelper::GetQualitySetting() {
    if (!data || !data->QualityConfig) return nullptr;
    return data->QualityConfig->Android;
}

}
