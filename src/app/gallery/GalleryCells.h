#pragma once
#include "engine/ui/Carousel.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/MessageCell.h"
#include "engine/ui/Portrait.h"
#include "game.h"

namespace game {

// A weapon or other good in the carousel. It grows towards the middle, and a press brings it there.
class GalleryCard : public CarouselCell {
    COMPONENT(GalleryCard, CarouselCell);
    FIELD(Picture, Ref<Portrait>);
    FIELD(Name, Ref<Label>);
    FIELD(Kind, Ref<Label>);
    FIELD(Level, List<Ref<Image>>);

public:
    void onRecord(const Ref<Object>& record) override;
    void onPlace(float place) override;
    void goToMiddle();
};

// Something that was said.
class GalleryBubble : public MessageCell {
    COMPONENT(GalleryBubble, MessageCell);
    FIELD(Box, Ref<Image>);
    FIELD(Words, Ref<Label>);
    FIELD(Author, Ref<Label>);

public:
    void onEntry(const Ref<Object>& entry, int row) override;
};

}
