/*
 * Gathers the records for feature switches, graphics, notifications and energy under
 * featuresRecords.
 */
#include "config/model/Features.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(featuresRecords, FeatureConfig, QualityConfig, FPSConfig, NotificationConfig, Notification, Tips,
        NewFeedData, EnergyConfig);

}
