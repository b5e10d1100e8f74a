/*
 * Gathers the three record types of the gallery's lists as galleryRecords.
 */
#include "app/gallery/GalleryRecords.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(galleryRecords, GalleryItem, GalleryQuest, GalleryMessage);

}
