#pragma once
#include "core/Members.h"
#include "game.h"

// What the gallery's lists show; content/gallery holds the entries.
namespace game {

struct GalleryItem : Record {
    RECORD(GalleryItem);
    MEMBER(0, name, Text);
    MEMBER(0, kind, Text);
    MEMBER(0, model, Text);
    MEMBER(0, level, int);
};

struct GalleryQuest : Record {
    RECORD(GalleryQuest);
    MEMBER(0, icon, Text);
    MEMBER(0, name, Text);
    MEMBER(0, done, float);  // 0 to 1
};

struct GalleryMessage : Record {
    RECORD(GalleryMessage);
    MEMBER(0, author, Text);  // empty: the player
    MEMBER(0, words, Text);
};

}
