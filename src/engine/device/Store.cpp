#include "engine/device/Store.h"
#include "core/RecordTables.h"

namespace engine {

RECORDS(storeRecords, Product, Purchase);

}
