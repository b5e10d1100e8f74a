/*
 * Fills the card, quest and message lists from the records on the component, then lets the player
 * work on them. A sent text travels from Send through Say into the shared message list, and Reply
 * adds an answer to the same list a little later.
 */
#include "app/gallery/C_GalleryLists.h"
#include "engine/scene/World.h"
#include "engine/ui/Slider.h"

namespace game {

REGISTER_COMPONENT(C_GalleryLists);

void C_GalleryLists::OnComponentCreate() {
    Cards->setRecords(items);
    Cards->scroller()->scrollTo(items.size() / 2);
    PreviousBtn->onClick.add([this] { Turn(-1); });
    NextBtn->onClick.add([this] { Turn(1); });
    for (auto& quest : quests) ShowQuest(*quest);
    Messages->setEntries(messages);
    Messages->fillFromEnd();
    SendBtn->onClick.add({this, &C_GalleryLists::Send});
}

void C_GalleryLists::Turn(int by) {
    auto scroller = Cards->scroller();
    // The position can lie between two cards during a turn, so it is rounded first: from 2.6, a
    // turn by 1 goes to 4.
    scroller->scrollTo(int(std::lround(scroller->position())) + by, 0.4f);
}

void C_GalleryLists::ShowQuest(const GalleryQuest& quest) {
    auto row = instantiate(questTemplate, Content->object());
    row->setName(quest.icon);  // play scripts press "target/Claim"
    row->find("Icon")->get<Label>()->setText("<icon=" + quest.icon + ">");
    row->find("Name")->get<Label>()->setText(quest.name);
    row->find("Bar")->get<Slider>()->setValue(quest.done);
    auto claim = row->find("Claim")->get<Button>();
    claim->setInteractable(quest.done >= 1);
    claim->onClick.add([row] { destroy(row); });
}

// ---- the talk

void C_GalleryLists::Send() {
    Text words = MessageField->text();
    if (words.isEmpty()) return;
    MessageField->setText("");
    // The empty author marks the words as the player's own.
    Say("", words);
    startRoutine(Reply());
}

void C_GalleryLists::Say(Text author, Text words) {
    auto message = make<GalleryMessage>();
    message->author = author;
    message->words = words;
    messages.add(message);
    Messages->setEntries(messages);
    Messages->refresh();
    Messages->scrollTo(messages.size() - 1, 1500);
}

Routine C_GalleryLists::Reply() {
    co_await seconds(1.2f);
    // With three replies the fourth answer is the first again. An empty list is ruled out before
    // the remainder is taken, as it would divide by zero.
    if (!replies.isEmpty()) Say("Sergeant Vale", replies[replied_++ % replies.size()]);
}

}
