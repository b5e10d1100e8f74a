#pragma once
#include "game.h"

namespace game {

// The downloads in the player's data folder. A login page answers in place of a mirror, and disks lose bytes:
// every file is looked through before it is kept, and again before it counts as here.

// Whether these bytes are the data file, manifest or package of this name; the log tells why not.
bool IsWhole(const Text& name, const Bytes& bytes);

// A damaged file is deleted, and so is fetched again like one that was never here.
bool IsDownloaded(const Text& name);

// Throws DiskFull or FileFault, and a Fault with a text for the player when the bytes are not that file. The
// old file then stays.
void KeepDownload(const Text& name, const Bytes& bytes);

}
