/*
 * Declares the small shared range, vector and wrapper types through one RECORDS list.
 */
#include "config/model/Common.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(commonRecords, RangeConfig, Vector2D, Vector3D, ListStringWrapper, DictionaryWrapper,
        DictionaryIntWrapper);

}
