#include "app/gallery/GalleryRecords.h"
#include "core/RecordTables.h"

namespace app {

RECORDS(galleryRecords, GalleryItem, GalleryQuest, GalleryMessage);

}
