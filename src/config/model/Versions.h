#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

struct MetaFile;

// Answer of the version check.
struct Version : Record {
    MESSAGE(Version);
    MEMBER(1, AndroidVersion, Text);  // current game version on Android; another sends to the store
    MEMBER(2, IOSVersion, Text);
    MEMBER(3, Meta, Text);               // current manifest version
    MEMBER(4, Data, int32_t);            // current version of the shared data file
    MEMBER(5, isUsingTracking, bool);    // telemetry switch
    MEMBER(6, isTrackRealtime, bool);    // telemetry sends results as they happen
    MEMBER(7, logInterval, float);       // telemetry interval
    MEMBER(8, HuntingVersion, int32_t);  // current version of the hunting data file
    MEMBER(9, isUsingSentry, bool);      // crash-report switch
    MEMBER(10, Battle, int32_t);         // current version of the battle data file
};

// Newest versions as the configuration declares them.
struct VersionData : Record {
    MESSAGE(VersionData);
    MEMBER(1, Android, Text);         // newest game version
    MEMBER(2, IOS, Text);             // newest game version
    MEMBER(3, AndroidCode, int32_t);  // newest version code
    MEMBER(4, IOSCode, int32_t);      // newest version code
    MEMBER(5, Version, Text);         // version of the configuration data, shown and reported
};

// The content manifest, file meta_collection.bytes.
struct MetaFileCollection : Record {
    MESSAGE(MetaFileCollection);
    MEMBER(1, Version, Text);                   // manifest version
    MEMBER(2, MetaFiles, List<Ref<MetaFile>>);  // one entry per downloadable file
};

// One downloadable file.
struct MetaFile : Record {
    MESSAGE(MetaFile);
    MEMBER(1, Name, Text);               // file name and lookup key
    MEMBER(2, Version, int32_t);         // a local copy is current when its recorded version equals this
    MEMBER(3, Url, Text);                // base address of the file's folder
    MEMBER(4, UrlBackup, Text);          // second base address; empty: none
    MEMBER(5, UnlockDownload, bool);     // true: replace a local package of another version; false: keep it
    MEMBER(6, UrlBackups, Array<Text>);  // more addresses, picked by index
};

}
