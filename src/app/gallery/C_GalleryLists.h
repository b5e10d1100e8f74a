/*
 * Declares the screen that shows cards, quests and a talk. Its records come in as fields, and only
 * the messages grow while it is open.
 */
#pragma once
#include "app/gallery/GalleryRecords.h"
#include "app/gallery/GalleryScreen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Carousel.h"
#include "engine/ui/InputField.h"
#include "engine/ui/MessageList.h"

namespace game {

// The gallery's second screen: lists of all kinds, with something to do in each.
class C_GalleryLists : public C_GalleryScreen {
    COMPONENT(C_GalleryLists, C_GalleryScreen);
    FIELD(Cards, Ref<Carousel>);
    FIELD(PreviousBtn, Ref<Button>);
    FIELD(NextBtn, Ref<Button>);
    FIELD(Content, Ref<Rectangle>);  // of the quests
    // Copied once for each quest. It needs children called Icon, Name, Bar and Claim, which
    // ShowQuest looks up by those names.
    FIELD(questTemplate, Ref<SceneObject>);
    FIELD(Messages, Ref<MessageList>);
    FIELD(MessageField, Ref<InputField>);
    FIELD(SendBtn, Ref<Button>);
    FIELD(items, List<Ref<GalleryItem>>);
    FIELD(quests, List<Ref<GalleryQuest>>);
    FIELD(messages, List<Ref<GalleryMessage>>);
    FIELD(replies, List<Text>);

public:
    void OnComponentCreate() override;

private:
    void Turn(int by);
    void ShowQuest(const GalleryQuest& quest);
    void Send();
    void Say(Text author, Text words);
    Routine Reply();

    // Counts the replies given so far; its remainder picks the next one.
    int replied_ = 0;
};

}
