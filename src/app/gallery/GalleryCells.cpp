/*
 * Draws one record in each cell: a card in the carousel, which also scales with its place, or a
 * bubble in the talk.
 */
#include "app/gallery/GalleryCells.h"
#include "app/gallery/GalleryRecords.h"

namespace game {

REGISTER_COMPONENT(GalleryCard, OPERATION(goToMiddle));
REGISTER_COMPONENT(GalleryBubble);

void GalleryCard::onRecord(const Ref<Object>& record) {
    auto item = record.as<GalleryItem>();
    Picture->setModel(item->model);
    Name->setText(item->name);
    Kind->setText(item->kind);
    // An item of level 3 lights the first three pips.
    for (int i = 0; i < Level.size(); ++i) Level[i]->setStyle(i < item->level ? "pip-on" : "pip");
}

void GalleryCard::onPlace(float place) {
    CarouselCell::onPlace(place);
    // In the middle, at 0.5, the card has full size. From a quarter away, as at 0.25, it stays at
    // 0.86.
    float away = std::min(std::abs(place - .5f) * 4, 1.f);
    object()->setLocalScale(Vec3(1 - .14f * away));
}

void GalleryCard::goToMiddle() { carousel()->scroller()->scrollTo(index(), 0.4f); }

void GalleryBubble::onEntry(const Ref<Object>& entry, int) {
    auto message = entry.as<GalleryMessage>();
    bool mine = message->author.isEmpty();
    Words->setText(message->words);
    Author->setText(mine ? "You" : message->author);
    Box->setStyle(mine ? "mine" : "theirs");
    // The player's bubble leaves a gap on the left, the others' on the right.
    Box->rectangle().setAnchors({mine ? .12f : 0, 0}, {mine ? 1 : .88f, 1});
}

}
